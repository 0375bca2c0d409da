#include "io/MMLReader.h"

#include "core/MException.h"
#include "core/MStream.h"
#include "core/UTF8.h"

#include <algorithm>

namespace {

constexpr char16_t lastBlank = 32;

bool IsSpecial(char16_t c)
{
    return c == '<' || c == '>' || c == '"' || c == '/' || c == '!' || c == '=';
}

[[noreturn]] void ThrowNoDelimiter()
{
    throw MException("Invalid file contents. No ending delimiter found.", MException::InvalidData);
}

} // namespace

struct MMLReader::Lines {
    explicit Lines(MStream& stream)
        : stream(stream)
    {
    }

    bool Read(std::u16string& line)
    {
        bytes.clear();
        bool any = false;
        for (;;) {
            if (next == filled) {
                next = 0;
                filled = std::max(stream.Read(buffer, sizeof(buffer)), 0);
                if (filled == 0)
                    break;
            }
            any = true;
            const char* lineEnd = std::find(buffer + next, buffer + filled, '\n');
            bytes.append(buffer + next, lineEnd - (buffer + next));
            next = static_cast<int>(lineEnd - buffer) + 1;
            if (lineEnd != buffer + filled)
                break;
            next = filled;
        }
        std::erase(bytes, '\r');
        line = FromUTF8({ reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size() }).ToU16();
        return any;
    }

    MStream& stream;
    std::string bytes;
    char buffer[4096];
    int next = 0;
    int filled = 0;
};

MMLReader::MMLReader(const MString& text)
    : line(text.ToU16())
{
}

MMLReader::MMLReader(MStream& stream)
    : lines(std::make_unique<Lines>(stream))
{
}

MMLReader::~MMLReader() = default;

bool MMLReader::FetchLine()
{
    position = 0;
    return lines && lines->Read(line);
}

void MMLReader::SetEncoding(const MString&) { }

bool MMLReader::SkipBlanks()
{
    bool skipped = false;
    for (;;) {
        while (position < line.size() && line[position] <= lastBlank) {
            ++position;
            skipped = true;
        }
        if (position < line.size())
            return skipped;
        if (!FetchLine()) {
            end = true;
            return skipped;
        }
        skipped = true; // the end of a line parts words
    }
}

// Whether nothing at all is left, not even blanks.
bool MMLReader::IsExhausted()
{
    while (position >= line.size())
        if (!FetchLine())
            return end = true;
    return false;
}

char16_t MMLReader::PeekSpecial()
{
    SkipBlanks();
    return !end && IsSpecial(line[position]) ? line[position] : u'\0';
}

char16_t MMLReader::NextSpecial()
{
    const char16_t special = PeekSpecial();
    position += special != 0;
    return special;
}

char16_t MMLReader::NextNonBlank()
{
    SkipBlanks();
    return end ? u'\0' : line[position++];
}

std::u16string_view MMLReader::ReadWord()
{
    SkipBlanks();
    if (!end && IsSpecial(line[position]))
        return std::u16string_view(line).substr(position, 1);
    const std::size_t start = position;
    while (position < line.size() && line[position] > lastBlank && !IsSpecial(line[position]))
        ++position;
    return std::u16string_view(line).substr(start, position - start);
}

const std::u16string& MMLReader::ReadTextUntil(char16_t terminator)
{
    collected.clear();
    for (;;) {
        const bool blanks = SkipBlanks();
        if (end)
            return collected;
        const std::size_t start = position;
        while (position < line.size() && line[position] > lastBlank && line[position] != terminator)
            ++position;
        if (blanks || (position > start && !collected.empty()))
            collected += u' ';
        if (position == start) {
            ++position;
            return collected;
        }
        collected.append(line, start, position - start);
    }
}

void MMLReader::SkipUntil(char16_t terminator)
{
    if (IsExhausted())
        return;
    ReadTextUntil(terminator);
    if (end)
        ThrowNoDelimiter();
}

std::u16string_view MMLReader::ReadRawUntil(char16_t delimiter)
{
    if (IsExhausted())
        return {};
    collected.clear();
    std::size_t found;
    while ((found = line.find(delimiter, position)) == line.npos) {
        collected.append(line, position);
        position = line.size();
        if (IsExhausted())
            ThrowNoDelimiter();
    }
    const std::u16string_view last = std::u16string_view(line).substr(position, found - position);
    position = found + 1;
    if (collected.empty())
        return last;
    return collected += last;
}

const std::u16string& MMLReader::ReadUntilSequence(std::u16string_view sequence)
{
    collected.clear();
    if (IsExhausted())
        return collected;
    for (;;) {
        SkipBlanks();
        if (end)
            ThrowNoDelimiter();
        const std::size_t start = position;
        while (position < line.size() && line[position] > lastBlank)
            ++position;
        std::u16string_view word = std::u16string_view(line).substr(start, position - start);
        const std::size_t found = word.find(sequence);
        if (found != word.npos) {
            word = word.substr(0, found);
            position = start + found + sequence.size();
        }
        if (!word.empty()) {
            if (!collected.empty())
                collected += u' ';
            collected += word;
        }
        if (found != word.npos)
            return collected;
    }
}
