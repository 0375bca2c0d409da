#include "core/files/MStream.h"

#include "core/MData.h"
#include "core/NotImplemented.h"
#include "core/text/Hexadecimal.h"

#include <algorithm>
#include <array>
#include <span>

void MStream::ThrowReadError()
{
    throw MException("Could not read required data from stream.", MException::InvalidData);
}

MStream& MStream::GetSubStream()
{
    ThrowNotImplemented("return substream");
}
void MStream::Write(const void*, int)
{
    ThrowNotImplemented("write to stream");
}
int MStream::Read(void*, int)
{
    ThrowNotImplemented("read from stream");
}
void MStream::Flush()
{
    ThrowNotImplemented("flush stream");
}
void MStream::Truncate()
{
    ThrowNotImplemented("truncate stream");
}
std::int64_t MStream::GetPosition()
{
    ThrowNotImplemented("get stream position");
}
std::int64_t MStream::GetSize()
{
    ThrowNotImplemented("stream size detection");
}
bool MStream::IsEnd()
{
    ThrowNotImplemented("end of stream test");
}

void MStream::Seek(std::int64_t position, MFileOrigin origin)
{
    std::int64_t distance = position;
    if (origin != MFileOrigin::Current)
        distance -= GetPosition();
    if (origin == MFileOrigin::End)
        distance += GetSize();
    if (distance < 0)
        ThrowNotImplemented("backward seek in a stream");

    char skipped[1024];
    while (distance > 0) {
        const int count = static_cast<int>(std::min<std::int64_t>(distance, sizeof(skipped)));
        if (Read(skipped, count) < count)
            return;
        distance -= count;
    }
}

void MStream::WriteString(const MString& text)
{
    const MData bytes = text.ToUTF8Data();
    Write(bytes.Bytes(), bytes.Size());
}

void MStream::WriteLine(const MString& text)
{
    WriteString(text);
    Write("\n", 1);
}

void MStream::WriteFiller(int count)
{
    static constexpr std::array<char, 1024> filler{};
    for (; count > 0; count -= static_cast<int>(filler.size()))
        Write(filler.data(), std::min(count, static_cast<int>(filler.size())));
}

void MStream::CopyTo(MStream& target)
{
    char bytes[4096];
    while (const int count = Read(bytes, sizeof(bytes)))
        target.Write(bytes, count);
}

void MStream::ReadRequired(void* destination, int count)
{
    if (Read(destination, count) < count)
        ThrowReadError();
}

MStream::Line MStream::ReadLine(std::span<char> buffer)
{
    std::size_t length = 0;
    const auto end = [&](Line result) {
        buffer[length] = 0;
        return result;
    };
    while (length + 1 < buffer.size()) {
        char byte;
        if (Read(&byte, 1) < 1)
            return end(length > 0 ? Line::Complete : Line::EndOfStream);
        if (byte == '\n' || byte == 0)
            return end(Line::Complete);
        if (byte != '\r')
            buffer[length++] = byte;
    }
    return end(Line::BufferFull);
}

bool MStream::ReadTextLine(MString& line)
{
    line.Clear();
    for (char piece[256];;) {
        const Line result = ReadLine(piece);
        line.Append(std::string_view(piece));
        if (result != Line::BufferFull)
            return result == Line::Complete || !line.IsEmpty();
    }
}

MString MStream::ReadRequiredLine()
{
    MString line;
    if (!ReadTextLine(line))
        throw MException("Could not load a line from stream.", MException::InvalidData);
    return line;
}

MString MStream::ReadAsHex(bool rewind)
{
    if (rewind)
        Seek(0);
    std::string text;
    unsigned char bytes[1024];
    while (const int count = Read(bytes, sizeof(bytes)))
        AppendHexadecimal(text, std::span(bytes, count));
    return MString::FromCStringCopy(text);
}

MString MStream::ReadAllText(bool rewind)
{
    if (rewind)
        Seek(0);
    std::string text;
    char bytes[1024];
    while (const int count = Read(bytes, sizeof(bytes)))
        text.append(bytes, count);
    std::replace(text.begin(), text.end(), '\0', '\n');
    std::erase_if(text, [](unsigned char c) { return c < 32 && c != '\n' && c != '\t'; });
    return MString::FromCStringCopy(text);
}
