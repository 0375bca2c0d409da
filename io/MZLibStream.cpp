#include "io/MZLibStream.h"

#include "core/MException.h"
#include "core/NotImplemented.h"

#include <algorithm>
#include <zlib.h>

// Memory that runs out must not pass for damaged data, which callers put aside.
static int CheckMemory(int result)
{
    if (result == Z_MEM_ERROR)
        throw std::bad_alloc();
    return result;
}

struct MZLibStream::State {
    explicit State(Mode mode)
        : mode(mode)
    {
    }
    State(const State&) = delete;
    ~State() { mode == Mode::Compress ? deflateEnd(&library) : inflateEnd(&library); }

    z_stream library{};
    Mode mode;
    Bytef buffer[4096]; // compressed bytes on their way from or to the target
};

MZLibStream::MZLibStream() = default;
MZLibStream::MZLibStream(MStream& target, Mode mode, int quality)
{
    Open(target, mode, quality);
}
MZLibStream::~MZLibStream() = default;

void MZLibStream::Open(MStream& newTarget, Mode newMode, int quality)
{
    Close();
    mode = newMode;
    total = 0;
    auto opened = std::make_unique<State>(mode);
    const bool compresses = mode == Mode::Compress;
    const int level = std::clamp((quality - 1) / 10, 0, 9);
    if (CheckMemory(compresses ? deflateInit(&opened->library, level) : inflateInit(&opened->library)) != Z_OK)
        throw MException(
            compresses ? "Could not initialize deflating." : "Could not initialize inflating.", MException::CannotOpen);
    state = std::move(opened);
    target = &newTarget;
}

MStream& MZLibStream::GetSubStream()
{
    if (!target)
        throw MException("Compressed stream is not initialized.", MException::NotOpened);
    return *target;
}

void MZLibStream::Deflate(const void* bytes, int count, int flush)
{
    z_stream& library = state->library;
    library.next_in = static_cast<Bytef*>(const_cast<void*>(bytes));
    library.avail_in = count;
    do {
        library.next_out = state->buffer;
        library.avail_out = sizeof(state->buffer);
        deflate(&library, flush);
        if (const int produced = static_cast<int>(sizeof(state->buffer) - library.avail_out))
            target->Write(state->buffer, produced);
    } while (library.avail_out == 0);
}

void MZLibStream::Write(const void* bytes, int count)
{
    if (mode != Mode::Compress || !state)
        ThrowNotImplemented("write to stream");
    if (count <= 0)
        return;
    Deflate(bytes, count, Z_NO_FLUSH);
    total += count;
}

void MZLibStream::Finish()
{
    if (mode != Mode::Compress || !state)
        return;
    Deflate(nullptr, 0, Z_FINISH);
    state.reset();
}

void MZLibStream::Close()
{
    if (mode == Mode::Compress && state)
        throw MException("ZLIB stream has not been terminated.", MException::InvalidData);
    state.reset();
    target = nullptr;
}

int MZLibStream::Read(void* destination, int count)
{
    if (mode != Mode::Decompress || !target)
        ThrowNotImplemented("read from stream");
    if (count <= 0 || !state)
        return 0;

    z_stream& library = state->library;
    library.next_out = static_cast<Bytef*>(destination);
    library.avail_out = count;
    int result = Z_OK;
    while (library.avail_out > 0 && result != Z_STREAM_END) {
        if (library.avail_in == 0) {
            library.next_in = state->buffer;
            library.avail_in = target->Read(state->buffer, sizeof(state->buffer));
            if (library.avail_in == 0)
                throw MException("Source compressed stream has invalid content.");
        }
        result = CheckMemory(inflate(&library, Z_SYNC_FLUSH));
        if (result != Z_OK && result != Z_STREAM_END && result != Z_BUF_ERROR)
            throw MException("Source compressed stream has invalid content.", MException::InvalidData);
    }
    const int delivered = count - static_cast<int>(library.avail_out);
    total += delivered;
    if (total > maximalInflatedBytes)
        throw MException("The compressed data is too large.", MException::InvalidData);
    // The data has ended for good: bytes that follow it in the target are no part of it.
    if (result == Z_STREAM_END)
        state.reset();
    return delivered;
}

bool MZLibStream::IsEnd()
{
    return mode == Mode::Decompress ? !state : GetSubStream().IsEnd();
}
