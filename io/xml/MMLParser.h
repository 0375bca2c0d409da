#pragma once

#include "core/MList.h"
#include "core/text/MTextPool.h"
#include "io/xml/MAttribute.h"
#include "io/xml/MMLReader.h"

#include <array>

// Reads markup and reports its elements and texts to the derived class: XML documents, and the styled text of labels
// and help. It is lenient: tags need not nest, values need no quotes (single quotes are plain characters), and
// comments, declarations and processing instructions are skipped.
class MMLParser {
public:
    virtual ~MMLParser() = default;

    // Parses until the text ends or OnElement or OnText returns true. False when there was no "<" at all.
    bool Parse(MMLReader& reader);

protected:
    // A start tag, or an end tag when closing. An element without content ("<a/>") is reported twice. The attributes
    // are sorted by name, and may be taken out of the list.
    virtual bool OnElement(MString name, MList<MAttribute>& attributes, bool closing) = 0;
    // Text between tags, with each run of blanks collapsed to one, also at its ends. The content of a CDATA section
    // comes without blanks at its ends.
    virtual bool OnText(MString text);

    [[noreturn]] static void ThrowInvalid(const char* reason);

private:
    bool ParseEndTag(MMLReader& reader);
    bool ParseSection(MMLReader& reader);
    bool ParseStartTag(MMLReader& reader);
    void ParseAttribute(MMLReader& reader, std::u16string_view name);
    void SortAttributes();
    MString Share(std::u16string_view text);
    MString Decode(std::u16string_view text);

    MList<MAttribute> attributes;
    MTextPool texts;
    std::u16string decoded; // keeps its memory for the next text
    // A cache of recent names, so that repeated ones share their memory. On a hash collision the newer name wins.
    std::array<MString, 256> recent;
};
