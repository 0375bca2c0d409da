/*
 * Lets a plugin read, write and seek in a vector of bytes as if it were a file. All calls share
 * one position, which reading and writing move forward and Seek keeps between zero and the size.
 * After writing a state, the host has to rewind before the same stream can be read from its start.
 */
#include "tools/host/vst3/Stream.h"

#include <algorithm>

namespace host::vst3 {

const StreamTable Stream::functions{ unknown, Read, Write, Seek, Tell };

Stream::Stream(std::vector<unsigned char> content)
    : HostObject(functions)
    , bytes(std::move(content))
{
}

Result Stream::Read(void* self, void* out, std::int32_t count, std::int32_t* done)
{
    // Real hosts read from files and may deliver less than asked for: a plugin has to go on until nothing comes.
    constexpr std::size_t piece = 1000;
    Stream& stream = Self(self);
    if (count < 0)
        return invalidArgument;
    // A request for 2500 bytes gives 1000, and repeated calls give the rest. At the end the call
    // still succeeds, with a count of zero. The subtraction needs a position no greater than the
    // size.
    const std::size_t taken
        = std::min({ static_cast<std::size_t>(count), piece, stream.bytes.size() - stream.position });
    std::copy_n(
        stream.bytes.begin() + static_cast<std::ptrdiff_t>(stream.position), taken, static_cast<unsigned char*>(out));
    stream.position += taken;
    if (done)
        *done = static_cast<std::int32_t>(taken);
    return resultOk;
}

Result Stream::Write(void* self, const void* source, std::int32_t count, std::int32_t* done)
{
    Stream& stream = Self(self);
    if (count <= 0)
        return invalidArgument;
    // The maximum keeps an overwrite in the middle from cutting off the tail. With 10 bytes and
    // the position at 8, writing 4 makes 12; at position 2 the size stays 10.
    stream.bytes.resize(std::max(stream.bytes.size(), stream.position + static_cast<std::size_t>(count)));
    std::copy_n(static_cast<const unsigned char*>(source), count,
        stream.bytes.begin() + static_cast<std::ptrdiff_t>(stream.position));
    stream.position += static_cast<std::size_t>(count);
    if (done)
        *done = count;
    return resultOk;
}

Result Stream::Seek(void* self, std::int64_t offset, std::int32_t mode, std::int64_t* reached)
{
    Stream& stream = Self(self);
    const auto size = static_cast<std::int64_t>(stream.bytes.size());
    // Modes 0, 1 and 2 count from the start, the position and the end: with 100 bytes, mode 2 and
    // offset -10 reach 90. Other modes also get the end here, but are refused next.
    const std::int64_t from = mode == 0 ? 0 : mode == 1 ? static_cast<std::int64_t>(stream.position) : size;
    if (mode < 0 || mode > 2 || from + offset < 0 || from + offset > size)
        return invalidArgument;
    stream.position = static_cast<std::size_t>(from + offset);
    if (reached)
        *reached = from + offset;
    return resultOk;
}

Result Stream::Tell(void* self, std::int64_t* reached)
{
    *reached = static_cast<std::int64_t>(Self(self).position);
    return resultOk;
}

} // namespace host::vst3
