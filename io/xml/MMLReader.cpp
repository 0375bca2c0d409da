/*
 * Cuts markup into special characters, words, attributes and texts. The input is either one text
 * in memory or a stream fetched a few lines at a time; in both cases `line` is a view into `text`,
 * and `position` is the next unread character in it. SkipBlanks and IsExhausted fetch the next
 * lines when these are used up, and set `end`, which is never cleared again, when there are none.
 * The longer reads share the buffer `collected`, so the result of one is overwritten by another
 * and has to be used or copied first.
 */
#include "io/xml/MMLReader.h"

#include "core/MException.h"
#include "io/xml/FindFirst.h"

namespace {

constexpr char16_t lastBlank = 32;

// The characters must have codes below 64: a letter such as "a" (97) would shift past the 64 bits.
constexpr std::uint64_t MakeSet(std::string_view characters)
{
    std::uint64_t set = 0;
    for (char c : characters)
        set |= std::uint64_t(1) << c;
    return set;
}

// Bits 0 to 32 are set. The zero character is thus a blank too, which ends the name loop in
// ReadPlainAttribute at the end of the line.
constexpr std::uint64_t blanks = (std::uint64_t(1) << (lastBlank + 1)) - 1;
constexpr std::uint64_t specials = MakeSet("<>\"/!=");

// A set is a bit mask of characters below 64.
bool IsIn(char16_t c, std::uint64_t set)
{
    // The range is tested first, as a shift by 64 or more is undefined.
    return c < 64 && (set >> c & 1) != 0;
}

[[noreturn]] void ThrowNoDelimiter()
{
    throw MException("Invalid file contents. No ending delimiter found.", MException::InvalidData);
}

} // namespace

MMLReader::MMLReader(const MString& text)
    : text(text)
{
    BeginLine();
}

MMLReader::MMLReader(MStream& stream)
    : lines(std::in_place, stream, MEncoding::GetCodec("utf-8"))
{
    // The first line comes alone, as it may name the encoding of all others.
    lines->ReadLine(text);
    BeginLine();
}

void MMLReader::SetEncoding(const MString& name)
{
    if (lines)
        lines->SetCodec(MEncoding::GetCodec(name));
}

// Without a stream the line and the position stay as they are, so a text in memory is simply at
// its end.
bool MMLReader::FetchLine()
{
    if (!lines)
        return false;
    const bool found = lines->ReadLines(text);
    BeginLine();
    return found;
}

// Has to follow every change of `text`, because `line` points into its memory.
void MMLReader::BeginLine()
{
    line = { text.MakeWritable(), static_cast<std::size_t>(text.Length()) };
    position = 0;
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
        // More than one fetch may be needed, as fetched lines can be empty or blank.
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
    for (;;) {
        // In a stream, line feeds only part the fetched lines and don't count as content. In a
        // text in memory they do, so there they are kept.
        while (lines && position < line.size() && line[position] == '\n')
            ++position;
        if (position < line.size())
            return false;
        if (!FetchLine())
            return end = true;
    }
}

char16_t MMLReader::PeekSpecial()
{
    SkipBlanks();
    return !end && IsIn(line[position], specials) ? line[position] : u'\0';
}

char16_t MMLReader::NextSpecial()
{
    const char16_t special = PeekSpecial();
    // Moves on by one only when there was a special character; a word stays for ReadWord.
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
    if (!end && IsIn(line[position], specials))
        return line.substr(position, 1);
    const std::size_t start = position;
    while (position < line.size() && !IsIn(line[position], blanks | specials))
        ++position;
    return line.substr(start, position - start);
}

// Works on a local pointer and sets `position` only on success, so after a refusal the caller can
// read the same characters in another way. With the line ` gain="3"` and position 0, the name
// spans 1 to 4, the value is at 7, and the position becomes 9.
bool MMLReader::ReadPlainAttribute(std::u16string_view& name, std::u16string_view& value)
{
    // The zero character behind every line ends each of these loops.
    const char16_t* next = line.data() + position;
    while (*next == ' ')
        ++next;
    const char16_t* const nameStart = next;
    while (!IsIn(*next, blanks | specials))
        ++next;
    const char16_t* const nameEnd = next;
    if (nameEnd == nameStart || *nameStart == '?' || nameEnd[0] != '=' || nameEnd[1] != '"')
        return false;
    const char16_t* const valueStart = next += 2;
    // The codes of the quote, the line feed and the zero are all below that of "&" (38), so the
    // first comparison alone passes letters and digits. Stopping at "&" or a line feed refuses
    // values that have references to decode or run over a line.
    while (*next > '&' || !IsIn(*next, MakeSet("\"&\n") | 1))
        ++next;
    if (*next != '"')
        return false;
    name = { nameStart, nameEnd };
    value = { valueStart, next };
    position = next + 1 - line.data();
    return true;
}

// Goes word by word and puts one blank for each run between them. Up to "<", the input "a  b <"
// gives "a b ", with the blank at the end kept; blanks before the end of the input are dropped.
const std::u16string& MMLReader::ReadTextUntil(char16_t terminator)
{
    collected.clear();
    for (;;) {
        const bool blanks = SkipBlanks();
        if (end)
            return collected;
        const std::size_t start = position;
        if (line[start] != terminator)
            position = FindFirst(line, start, [=](char16_t c) { return c <= lastBlank || c == terminator; });
        if (blanks || (position > start && !collected.empty()))
            collected += u' ';
        // The terminator is next, since any other character would have moved the position.
        if (position == start) {
            ++position;
            return collected;
        }
        collected += line.substr(start, position - start);
    }
}

void MMLReader::SkipUntil(char16_t terminator)
{
    // Input that is already used up returns quietly with `end` set; only a terminator missing
    // after further characters raises.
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
        collected += line.substr(position);
        position = line.size();
        if (IsExhausted())
            ThrowNoDelimiter();
    }
    const std::u16string_view last = line.substr(position, found - position);
    position = found + 1;
    // A value within one line is returned as a view into it, without copying. Otherwise the pieces
    // are joined in `collected`, and for a stream the line feeds are taken out.
    if (collected.empty() && last.find(u'\n') == last.npos)
        return last;
    collected += last;
    if (lines)
        std::erase(collected, u'\n');
    return collected;
}

// Splits at blanks, so a sequence that contains one is never found. For "]]>", the input "a  b
// ]]>c" gives "a b" and leaves "c" unread.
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
        std::u16string_view word = line.substr(start, position - start);
        const std::size_t found = word.find(sequence);
        if (found != word.npos) {
            word = word.substr(0, found);
            position = start + found + sequence.size();
        }
        // The word is empty when the sequence starts it; skipping it avoids a blank at the end of
        // the result.
        if (!word.empty()) {
            if (!collected.empty())
                collected += u' ';
            collected += word;
        }
        if (found != word.npos)
            return collected;
    }
}
