#include "io/MXMLWriter.h"

#include "core/UTF8.h"
#include "io/MStdFileStream.h"
#include "io/MXMLElement.h"
#include "io/MZLibStream.h"
#include "io/XmlEntities.h"

#include <algorithm>

namespace {

// Collects the text of a document and hands it to the stream in large encoded pieces.
class Output {
public:
    explicit Output(MStream& stream)
        : stream(stream)
    {
    }

    void Add(const char16_t* characters) { text += characters; }
    void Add(const MString& added)
    {
        added.Read([this](auto characters) { text.append(characters.begin(), characters.end()); });
    }
    void AddTabs(int count) { text.append(count, '\t'); }

    void AddEscaped(const MString& added) { AppendEscaped(text, added); }
    // Reading joins the lines again with single blanks.
    void AddEscapedLines(const MString& added, int tabs)
    {
        std::u16string escaped;
        AppendEscaped(escaped, added);
        for (std::size_t start = 0, end = 0; end < escaped.size(); start = end + 1) {
            end = std::min(escaped.find(' ', start + 60), escaped.size());
            AddTabs(tabs);
            text.append(escaped, start, end - start);
            text += u'\n';
        }
    }

    // Only between whole texts, so that no character is cut in two.
    void FlushWhenLarge()
    {
        if (text.size() > 4096)
            Flush();
    }

    void Flush()
    {
        bytes.clear();
        AppendUTF8(bytes, text);
        stream.Write(bytes.data(), static_cast<int>(bytes.size()));
        text.clear();
    }

private:
    static void AppendEscaped(std::u16string& target, const MString& added)
    {
        added.Read([&](auto characters) {
            auto plain = characters.begin();
            for (auto next = plain; next != characters.end(); ++next) {
                if (*next > '>')
                    continue;
                const std::u16string_view reference = GetXmlReference(*next);
                if (reference.empty())
                    continue;
                target.append(plain, next);
                target += reference;
                plain = next + 1;
            }
            target.append(plain, characters.end());
        });
    }

    MStream& stream;
    std::u16string text;
    std::string bytes;
};

void WriteStart(const MXMLElement& element, Output& output, int depth)
{
    if (element.GetName().IsEmpty())
        throw MException("XML entity cannot have empty name.");
    if (depth >= MXMLElement::mostLevels)
        throw MException("Elements are nested too deeply.");
    output.FlushWhenLarge();
    output.Add(u"<");
    output.Add(element.GetName());
    for (const MAttribute& attribute : element.GetAttributes()) {
        output.Add(u" ");
        output.Add(attribute.name);
        output.Add(u"=\"");
        output.AddEscaped(attribute.value);
        output.Add(u"\"");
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
        output.Add(u">");
        output.AddEscaped(element.GetText());
        for (const MXMLElement& child : element)
            WriteCompact(child, output, depth + 1);
        output.Add(u"</");
        output.Add(element.GetName());
        output.Add(u">");
    } else {
        output.Add(u"/>");
    }
    if (depth <= 1)
        output.Add(u"\n");
}

void WriteIndented(const MXMLElement& element, Output& output, int depth)
{
    constexpr int mostTabs = 32;
    const int tabs = std::min(depth, mostTabs);
    output.AddTabs(tabs);
    WriteStart(element, output, depth);
    if (!HasContent(element)) {
        output.Add(u"/>\n");
        return;
    }
    output.Add(u">\n");
    output.AddEscapedLines(element.GetText(), tabs + 1);
    for (const MXMLElement& child : element)
        WriteIndented(child, output, depth + 1);
    output.AddTabs(tabs);
    output.Add(u"</");
    output.Add(element.GetName());
    output.Add(u">\n");
}

} // namespace

void MXMLWriter::Write(const MXMLElement& element, MStream& stream, Form form, const MString& encoding)
{
    Output output(stream);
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
