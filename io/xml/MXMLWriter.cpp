#include "io/xml/MXMLWriter.h"

#include "core/text/MEncoding.h"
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

// Collects the text of a document and hands it to the stream in large encoded pieces.
class Output {
public:
    Output(MStream& stream, const MString& encoding)
        : stream(stream)
        , codec(MEncoding::GetCodec(encoding))
    {
        codec.WriteHeader(stream);
    }

    void Add(char character) { text += static_cast<char16_t>(character); }
    void Add(const char* characters) { text += characters; }
    void Add(const MString& added) { text += added; }
    void AddTabs(int count)
    {
        while (count-- > 0)
            Add('\t');
    }

    void AddEscaped(const MString& added) { AppendEscaped(text, added); }

    // Reading joins the lines again with single blanks.
    void AddEscapedLines(const MString& added, int tabs)
    {
        MString escaped;
        AppendEscaped(escaped, added);
        escaped.Read([&](auto characters) {
            for (std::size_t start = 0, end = 0; end < characters.size(); start = end + 1) {
                end = FindFirst(
                    characters, std::min(start + 60, characters.size()), [](char16_t c) { return c == ' '; });
                AddTabs(tabs);
                text.Append(characters.substr(start, end - start));
                Add('\n');
            }
        });
    }

    // Only between whole texts, so that no character is cut in two.
    void FlushWhenLarge()
    {
        if (text.Length() > 4096)
            Flush();
    }

    void Flush()
    {
        bytes.clear();
        codec.Append(bytes, text);
        stream.Write(bytes.data(), static_cast<int>(bytes.size()));
        text.Delete(0, text.Length()); // keeps its memory
    }

private:
    static void AppendEscaped(MString& target, const MString& added)
    {
        added.Read([&](auto characters) {
            std::size_t next = FindReferenced(characters, 0);
            if (next == characters.size()) {
                target += added;
                return;
            }
            std::size_t plain = 0;
            for (; next < characters.size(); next = FindReferenced(characters, plain)) {
                target.Append(characters.substr(plain, next - plain));
                target.Append(GetXmlReference(characters[next]));
                plain = next + 1;
            }
            target.Append(characters.substr(plain));
        });
    }

    MStream& stream;
    const MEncoding::Codec& codec;
    MString text;
    std::string bytes;
};

void WriteStart(const MXMLElement& element, Output& output, int depth)
{
    if (element.GetName().IsEmpty())
        throw MException("XML entity cannot have empty name.");
    if (depth >= MXMLElement::mostLevels)
        throw MException("Elements are nested too deeply.");
    output.FlushWhenLarge();
    output.Add('<');
    output.Add(element.GetName());
    for (const MAttribute& attribute : element.GetAttributes()) {
        output.Add(' ');
        output.Add(attribute.name);
        output.Add('=');
        output.Add('"');
        output.AddEscaped(attribute.value);
        output.Add('"');
    }
}

bool HasContent(const MXMLElement& element)
{
    return element.GetSubItemCount() > 0 || !element.GetText().IsEmpty();
}

void WriteCompact(const MXMLElement& element, Output& output, int depth)
{
    WriteStart(element, output, depth);
    if (HasContent(element)) {
        output.Add('>');
        output.AddEscaped(element.GetText());
        for (const MXMLElement& child : element)
            WriteCompact(child, output, depth + 1);
        output.Add("</");
        output.Add(element.GetName());
        output.Add('>');
    } else {
        output.Add("/>");
    }
    if (depth <= 1)
        output.Add('\n');
}

void WriteIndented(const MXMLElement& element, Output& output, int depth)
{
    constexpr int mostTabs = 32;
    const int tabs = std::min(depth, mostTabs);
    output.AddTabs(tabs);
    WriteStart(element, output, depth);
    if (!HasContent(element)) {
        output.Add("/>\n");
        return;
    }
    output.Add(">\n");
    output.AddEscapedLines(element.GetText(), tabs + 1);
    for (const MXMLElement& child : element)
        WriteIndented(child, output, depth + 1);
    output.AddTabs(tabs);
    output.Add("</");
    output.Add(element.GetName());
    output.Add(">\n");
}

} // namespace

void MXMLWriter::Write(const MXMLElement& element, MStream& stream, Form form, const MString& encoding)
{
    Output output(stream, encoding);
    output.Add("<?xml version=\"1.0\" encoding=\"" + encoding + "\"?>\n");
    if (form == Form::Compact)
        WriteCompact(element, output, 0);
    else
        WriteIndented(element, output, 0);
    output.Flush();
}

void MXMLWriter::SaveFile(const MXMLElement& element, const MString& path, Form form)
{
    MStdFileStream file(path, MFileMode::Create);
    Write(element, file, form);
    file.Close();
}

void MXMLWriter::SaveZLib(const MXMLElement& element, MStream& stream)
{
    MZLibStream compressed(stream, MZLibStream::Mode::Compress);
    Write(element, compressed, Form::Compact);
    compressed.Finish();
}

void MXMLWriter::SaveZLibFile(const MXMLElement& element, const MString& path)
{
    MStdFileStream file(path, MFileMode::Create);
    SaveZLib(element, file);
    file.Close();
}
