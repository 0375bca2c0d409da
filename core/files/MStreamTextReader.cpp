#include "core/files/MStreamTextReader.h"

#include "core/files/MStream.h"
#include "core/text/UTF8.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr std::size_t blockSize = 4096;

} // namespace

MStreamTextReader::MStreamTextReader(MStream& stream, const MEncoding::Codec& codec)
    : stream(stream)
    , codec(&codec)
    , buffer(blockSize)
{
}

bool MStreamTextReader::Refill()
{
    std::copy(buffer.begin() + position, buffer.begin() + end, buffer.begin());
    end -= position;
    position = 0;
    if (end == buffer.size())
        buffer.resize(2 * buffer.size());
    const int count = stream.Read(buffer.data() + end, static_cast<int>(buffer.size() - end));
    end += count;
    return count > 0;
}

// Finds the end of the line that begins at `from`, within the bytes that have been read.
std::size_t MStreamTextReader::FindLineEnd(std::size_t from) const
{
    const unsigned char* bytes = buffer.data();
    if (codec->GetUnitSize() == 2) {
        while (from + 1 < end && (bytes[from + 1] != 0 || (bytes[from] != '\n' && bytes[from] != 0)))
            from += 2;
        return from + 1 < end ? from : end;
    }
    const auto find = [&](int character, std::size_t until) {
        const void* found = std::memchr(bytes + from, character, until - from);
        return found ? static_cast<std::size_t>(static_cast<const unsigned char*>(found) - bytes) : until;
    };
    return find(0, find('\n', end));
}

bool MStreamTextReader::ReadLine(MString& line)
{
    std::size_t lineEnd = FindLineEnd(position);
    while (lineEnd == end) {
        const std::size_t searched = (end - position) / 2 * 2; // whole characters
        const bool more = Refill();
        lineEnd = more ? FindLineEnd(position + searched) : end;
        if (!more)
            break;
    }
    const bool found = lineEnd < end;
    const std::span<const unsigned char> bytes(buffer.data() + position, lineEnd - position);
    line = codec->Decode(bytes);
    if (!bytes.empty() && std::memchr(bytes.data(), '\r', bytes.size()))
        line.ReplaceChar(u'\r', "");
    position = found ? lineEnd + codec->GetUnitSize() : end;
    return found || !line.IsEmpty();
}

bool MStreamTextReader::ReadLines(MString& lines)
{
    // Look no further than one block, or reading single lines would take ever longer where this fast path fails.
    std::string_view text(reinterpret_cast<const char*>(buffer.data()) + position, std::min(end - position, blockSize));
    const std::size_t lastEnd = text.rfind('\n');
    if (lastEnd == text.npos || codec->GetUnitSize() != 1)
        return ReadLine(lines);
    text = text.substr(0, lastEnd);
    if (!IsASCII(text) || text.find('\r') != text.npos)
        return ReadLine(lines);
    lines.Delete(0, lines.Length()); // keeps its memory
    lines.Append(text);
    position += lastEnd + 1;
    return true;
}
