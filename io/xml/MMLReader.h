#pragma once

#include "core/files/MStreamTextReader.h"

#include <optional>
#include <string>
#include <string_view>

// The tokenizer of MMLParser. Every end of a line counts as one blank, and so do all characters up to code 32. Runs of
// blanks are one.
class MMLReader {
public:
    // Reads a text that is wholly in memory.
    explicit MMLReader(const MString& text);
    // Reads a few lines at a time, as UTF-8 until the document names another encoding.
    explicit MMLReader(MStream& stream);

    // Sets the encoding of the lines that are still to be read. It has no effect on a text in memory.
    void SetEncoding(const MString& name);

    // Whether a read has run past the end of the input.
    bool IsEnd() const { return end; }

    // The next special character (one of < > " / ! =); 0 when a word or the end comes first, which stays unread.
    char16_t NextSpecial();
    // The next character that isn't blank, whatever it is; 0 at the end.
    char16_t NextNonBlank();
    // Like NextSpecial, but leaves the character unread.
    char16_t PeekSpecial();
    // The characters up to the next blank or special one, valid until the next operation. A special character that
    // comes first is returned alone and stays unread.
    std::u16string_view ReadWord();

    // The fast path for an attribute in the form that MXMLWriter writes: name="value" without references. Returns
    // false, and reads nothing, for any other form.
    bool ReadPlainAttribute(std::u16string_view& name, std::u16string_view& value);

    // Everything before the terminator, which is consumed. Without a terminator, the rest of the input.
    const std::u16string& ReadTextUntil(char16_t terminator);
    // Skips past the terminator. Raises when the input ends first.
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
    // One line or several, with line feeds between them. It is zero-terminated.
    std::u16string_view line = u"";
    std::size_t position = 0;
    std::u16string collected;
    bool end = false;
};
