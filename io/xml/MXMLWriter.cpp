/*
 * Turns a tree of elements into XML text in one of two forms. Write puts out the codec's header
 * and the XML declaration, then descends from the root; each element gets its start tag from
 * WriteStart, then its text, its children and its end tag. The text goes through a text writer
 * into the stream, and the saving methods put a file, a compressor or both beneath it. Each layer
 * has to be closed or finished before the one below it.
 */
#include "io/xml/MXMLWriter.h"

#include "core/files/MStreamTextWriter.h"
#include "io/MStdFileStream.h"
#include "io/MZLibStream.h"
#include "io/xml/FindFirst.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/XmlEntities.h"

#include <algorithm>

namespace {

// The first character from a position on that needs a reference, or the end.
template <typename Character>
std::size_t FindReferenced(std::basic_string_view<Character> text, std::size_t position)
{
    // Digits and letters, of which packed data consists, need no closer look.
    position = FindFirst(text, position, [](char16_t c) { return (c < '0') | (c >= '<' && c <= '>'); });
    while (position < text.size() && !HasXmlReference(text[position]))
        ++position;
    return position;
}

// `target` is a text or a text writer.
template <typename Target>
void AppendEscaped(Target& target, const MString& text)
{
    // Copies the stretches between the special characters whole. For "a<b", `next` is 1: "a" and
    // "&lt;" are appended, `plain` becomes 2, and the rest "b" follows after the loop.
    text.Read([&](auto characters) {
        std::size_t plain = 0;
        for (std::size_t next; (next = FindReferenced(characters, plain)) < characters.size(); plain = next + 1) {
            target.Append(characters.substr(plain, next - plain));
            target.Append(GetXmlReference(characters[next]));
        }
        target.Append(characters.substr(plain));
    });
}

void AppendTabs(MStreamTextWriter& output, int count)
{
    while (count-- > 0)
        output.Append('\t');
}

// Reading joins the lines again with single blanks.
void AppendEscapedLines(MStreamTextWriter& output, const MString& text, int tabs)
{
    // Escaping comes first: a line feed of the text itself turns into "&#10;" and stays apart from
    // the line ends added below.
    MString escaped;
    AppendEscaped(escaped, text);
    escaped.Read([&](auto characters) {
        for (std::size_t start = 0, end = 0; end < characters.size(); start = end + 1) {
            // A line breaks at the first blank at least 60 characters after its start, so words
            // stay whole and a long one makes a longer line. The blank is dropped, as the line end
            // stands for it. An empty text gives no line.
            end = FindFirst(characters, std::min(start + 60, characters.size()), [](char16_t c) { return c == ' '; });
            AppendTabs(output, tabs);
            output.Append(characters.substr(start, end - start));
            output.Append('\n');
        }
    });
}

// Leaves the tag open, so that the caller can end it with ">" or "/>". Names are written as they
// are; only the values are escaped.
void WriteStart(const MXMLElement& element, MStreamTextWriter& output, int depth)
{
    if (element.GetName().IsEmpty())
        throw MException("XML entity cannot have empty name.");
    // The root has depth 0 here but counts as 1 in the parser, hence ">=" here and ">" there: both
    // accept exactly maximalLevels levels.
    if (depth >= MXMLElement::maximalLevels)
        throw MException("Elements are nested too deeply.");
    output.Append('<');
    output.WriteText(element.GetName());
    for (const MAttribute& attribute : element.GetAttributes()) {
        output.Append(' ');
        output.WriteText(attribute.name);
        output.Append('=');
        output.Append('"');
        // Most values need no reference, and whole texts are appended faster than pieces.
        if (attribute.value.Read([](auto characters) { return FindReferenced(characters, 0) == characters.size(); }))
            output.WriteText(attribute.value);
        else
            AppendEscaped(output, attribute.value);
        output.Append('"');
    }
}

bool HasContent(const MXMLElement& element)
{
    return element.GetSubItemCount() > 0 || !element.GetText().IsEmpty();
}

void WriteCompact(const MXMLElement& element, MStreamTextWriter& output, int depth)
{
    WriteStart(element, output, depth);
    if (HasContent(element)) {
        output.Append('>');
        AppendEscaped(output, element.GetText());
        for (const MXMLElement& child : element)
            WriteCompact(child, output, depth + 1);
        output.Append("</");
        output.WriteText(element.GetName());
        output.Append('>');
    } else {
        output.Append("/>");
    }
    // The root and its direct children end their lines, which keeps a large document from being a
    // single line. The parser drops these line ends as blank text.
    if (depth <= 1)
        output.Append('\n');
}

void WriteIndented(const MXMLElement& element, MStreamTextWriter& output, int depth)
{
    // Without a limit, the tabs of a deeply nested document would grow with the square of its
    // depth.
    constexpr int maximalTabs = 32;
    const int tabs = std::min(depth, maximalTabs);
    AppendTabs(output, tabs);
    WriteStart(element, output, depth);
    if (!HasContent(element)) {
        output.Append("/>\n");
        return;
    }
    output.Append(">\n");
    AppendEscapedLines(output, element.GetText(), tabs + 1);
    for (const MXMLElement& child : element)
        WriteIndented(child, output, depth + 1);
    AppendTabs(output, tabs);
    output.Append("</");
    output.WriteText(element.GetName());
    output.Append(">\n");
}

} // namespace

void MXMLWriter::Write(const MXMLElement& element, MStream& stream, Form form, const MString& encoding)
{
    // The header of the codec has to precede everything else, including the declaration. The
    // declaration names the same encoding that the codec writes.
    const MEncoding::Codec& codec = MEncoding::GetCodec(encoding);
    codec.WriteHeader(stream);
    MStreamTextWriter output(stream, codec);
    output.WriteText("<?xml version=\"1.0\" encoding=\"" + encoding + "\"?>\n");
    if (form == Form::Compact)
        WriteCompact(element, output, 0);
    else
        WriteIndented(element, output, 0);
    output.Close();
}

void MXMLWriter::SaveFile(const MXMLElement& element, const MString& path, Form form, const MString& encoding)
{
    MStdFileStream file(path, MFileMode::Create);
    Write(element, file, form, encoding);
    // Reached only when Write has succeeded; an exception leaves the method before it.
    file.Close();
}

void MXMLWriter::SaveZLib(const MXMLElement& element, MStream& stream, const MString& encoding)
{
    MZLibStream compressed(stream, MZLibStream::Mode::Compress);
    Write(element, compressed, Form::Compact, encoding);
    // Ends the compressed data after Write has closed its text writer. The stream below stays open
    // for the caller.
    compressed.Finish();
}

void MXMLWriter::SaveZLibFile(const MXMLElement& element, const MString& path, const MString& encoding)
{
    MStdFileStream file(path, MFileMode::Create);
    SaveZLib(element, file, encoding);
    file.Close();
}
