#include "io/xml/MMLParser.h"

#include "core/MException.h"
#include "io/xml/XmlEntities.h"

#include <algorithm>

bool MMLParser::OnText(MString)
{
    return false;
}

void MMLParser::ThrowInvalid(const char* reason)
{
    throw MException(MString("Invalid file contents. ") + reason, MException::InvalidData);
}

MString MMLParser::Share(std::u16string_view text)
{
    if (text.empty())
        return {};
    const std::size_t size = text.size();
    MString& kept = recent[(size * 7 + text[0] * 5 + text[size / 2] * 3 + text[size - 1]) % recent.size()];
    const bool same = kept.Length() == static_cast<int>(size)
        && kept.Read([&](auto characters) { return std::equal(text.begin(), text.end(), characters.begin()); });
    if (!same)
        kept = MString(text);
    return kept;
}

MString MMLParser::Decode(std::u16string_view text)
{
    return texts.Add(DecodeXmlEntities(text, decoded));
}

bool MMLParser::Parse(MMLReader& reader)
{
    bool anyMarkup = false;
    for (;;) {
        const std::u16string& text = reader.ReadTextUntil('<');
        if (!text.empty() && OnText(text == u" " ? MString(" ") : Decode(text)))
            return anyMarkup;
        if (reader.IsEnd())
            return anyMarkup;

        anyMarkup = true;
        const char16_t special = reader.PeekSpecial();
        if (special != 0)
            reader.NextSpecial();
        bool stop = false;
        if (special == 0)
            stop = ParseStartTag(reader);
        else if (special == '/')
            stop = ParseEndTag(reader);
        else if (special == '!')
            stop = ParseSection(reader);
        if (stop)
            return true;
    }
}

bool MMLParser::ParseEndTag(MMLReader& reader)
{
    MString name = Share(reader.ReadWord());
    if (reader.NextSpecial() != '>')
        ThrowInvalid("Invalid closing element syntax.");
    attributes.Resize(0); // keeps its memory for the next tag
    return OnElement(std::move(name), attributes, true);
}

// Parses what begins with "<!": a comment, a CDATA section or a declaration.
bool MMLParser::ParseSection(MMLReader& reader)
{
    switch (reader.NextNonBlank()) {
    case '-':
        reader.ReadUntilSequence(u"-->");
        return false;
    case '[': {
        const bool isText = MString(reader.ReadTextUntil('[')).EqualsNoCase("CDATA");
        const std::u16string& content = reader.ReadUntilSequence(u"]]>");
        return isText && !content.empty() && OnText(MString(content));
    }
    default:
        reader.SkipUntil('>');
        return false;
    }
}

bool MMLParser::ParseStartTag(MMLReader& reader)
{
    MString name = Share(reader.ReadWord());
    if (name.IsEmpty())
        ThrowInvalid("No element name found.");
    attributes.Resize(0);

    bool closesItself = false;
    bool isDeclaration = false;
    std::u16string_view word;
    std::u16string_view value;
    for (;;) {
        while (reader.ReadPlainAttribute(word, value))
            attributes.Add({ Share(word), texts.Add(value) });
        const char16_t special = reader.PeekSpecial();
        if (special == 0) {
            const std::u16string_view attribute = reader.ReadWord();
            if (attribute != u"?") {
                ParseAttribute(reader, attribute);
                continue;
            }
            if (reader.NextSpecial() != '>')
                ThrowInvalid("Invalid special element sequence.");
            isDeclaration = true;
            break;
        }
        reader.NextSpecial();
        if (special == '>')
            break;
        if (special != '/')
            ThrowInvalid("Special character found where attribute expected.");
        if (reader.NextSpecial() != '>')
            ThrowInvalid("Invalid element finishing sequence.");
        closesItself = true;
        break;
    }
    SortAttributes();

    if (name[0] != '?') {
        if (closesItself && OnElement(name, attributes, false))
            return true;
        return OnElement(std::move(name), attributes, closesItself || isDeclaration);
    }
    for (const MAttribute& attribute : attributes)
        if (attribute.name.EqualsNoCase("encoding")) {
            reader.SetEncoding(attribute.value);
            break;
        }
    return false;
}

void MMLParser::ParseAttribute(MMLReader& reader, std::u16string_view word)
{
    MString name = Share(word);
    if (reader.NextSpecial() != '=')
        ThrowInvalid("Invalid character found where attribute expected.");
    const std::u16string_view value = reader.NextSpecial() == '"' ? reader.ReadRawUntil('"') : reader.ReadWord();
    attributes.Add({ std::move(name), Decode(value) });
}

// Sorts by name; of two attributes with the same name, the later one comes first.
void MMLParser::SortAttributes()
{
    const auto precedes
        = [](const MAttribute& a, const MAttribute& b) { return MString::CompareNoCase(a.name, b.name) < 0; };
    // Documents of the system list them in order already.
    const auto disorder = std::adjacent_find(
        attributes.begin(), attributes.end(), [&](const auto& a, const auto& b) { return !precedes(a, b); });
    if (disorder == attributes.end())
        return;
    std::reverse(attributes.begin(), attributes.end());
    std::stable_sort(attributes.begin(), attributes.end(), precedes);
}
