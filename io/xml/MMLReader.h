#pragma once

#include "core/files/MStreamTextReader.h"

#include <optional>
#include <string>
#include <string_view>

// The characters of a markup text, for MMLParser. Every end of a line counts as one blank, and so do all characters up
// to code 32. Runs of blanks are one.
class MMLReader {
public:
    // A whole text in memory.
    explicit MMLReader(const MString& text);
    // Reads a few lines at a time, as UTF-8 until the document names another encoding.
    explicit MMLReader(MStream& stream);

    // Holds for the lines that are still to be read. A text in memory has no encoding.
    void SetEncoding(const MString& name);

    // Whether an operation has wanted more than there was.
    bool IsEnd() const { return end; }

    // The next special character (one of < > " / ! =); 0 when a word or the end comes first, which stays unread.
    char16_t NextSpecial();
    // The next character that isn't blank, whatever it is; 0 at the end.
    char16_t NextNonBlank();
    // A look at it: 0 for a character of a word, and for the end.
    char16_t PeekSpecial();
    // The characters up to the next blank or special one, valid until the next operation. A special character that
    // comes first is returned alone and stays unread.
    std::u16string_view ReadWord();

    // The next attribute at once when it stands there as the system writes it: name="value" without references. Nothing
    // is read otherwise.
    bool ReadPlainAttribute(std::u16string_view& name, std::u16string_view& value);

    // Everything before the terminator, which is consumed. At the end, what there was.
    const std::u16string& ReadTextUntil(char16_t terminator);
    // The same, but the end raises.
    void SkipUntil(char16_t terminator);
    // Every character before the delimiter as it stands; only the ends of lines are left out.
    std::u16string_view ReadRawUntil(char16_t delimiter);
    // Everything before a sequence, which has to stand within one word.
    const std::u16string& ReadUntilSequence(std::u16string_view sequence);

private:
    bool FetchLine();
    void BeginLine();
    bool SkipBlanks();
    bool IsExhausted();

    std::optional<MStreamTextReader> lines; // none when the whole text is in memory
    MString text; // holds the line
    // One line or several, with line feeds between them. A zero character stands behind it.
    std::u16string_view line = u"";
    std::size_t position = 0;
    std::u16string collected;
    bool end = false;
};
