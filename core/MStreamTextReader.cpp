#include "core/MStreamTextReader.h"

#include "core/MStream.h"

#include <algorithm>

MStreamTextReader::MStreamTextReader(MStream& stream, const MEncoding::Codec& codec)
    : stream(stream)
    , codec(&codec)
    , buffer(4096)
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

bool MStreamTextReader::ReadLine(MString& line)
{
    const std::size_t unit = codec->GetUnitSize();
    const auto endsLine
        = [&](std::size_t at) { return (buffer[at] == '\n' || buffer[at] == 0) && (unit == 1 || buffer[at + 1] == 0); };
    std::size_t length = 0;
    bool found = false;
    while (!found) {
        while (position + length + unit <= end && !(found = endsLine(position + length)))
            length += unit;
        if (!found && !Refill())
            break;
    }
    line = codec->Decode({ buffer.data() + position, length });
    line.ReplaceChar(u'\r', "");
    position = found ? position + length + unit : end;
    return found || !line.IsEmpty();
}
