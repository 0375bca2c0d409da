#include "io/MMLReader.h"

#include "core/MException.h"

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

MMLReader::MMLReader(const MString& text)
    : line(text.ToU16())
{
}

MMLReader::MMLReader(MStream& stream)
    : lines(std::in_place, stream, MEncoding::GetCodec("utf-8"))
{
}

void MMLReader::SetEncoding(const MString& name)
{
    if (lines)
        lines->SetCodec(MEncoding::GetCodec(name));
}

bool MMLReader::FetchLine()
{
    MString next;
    if (!lines || !lines->ReadLine(next))
        return false;
    line = next.ToU16();
    position = 0;
    return true;
}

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
