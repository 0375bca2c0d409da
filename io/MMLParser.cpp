#include "io/MMLParser.h"

#include "core/MException.h"
#include "io/XmlEntities.h"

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
    if (text.size() > 24)
        return MString(text);
    std::size_t hash = text.size();
    for (char16_t c : text)
        hash = hash * 31 + c;
    MString& kept = recent[(hash ^ hash >> 8) % recent.size()];
    const bool same = kept.Read(
        [&](auto characters) { return std::equal(characters.begin(), characters.end(), text.begin(), text.end()); });
    if (!same)
        kept = MString(text);
    return kept;
}

bool MMLParser::Parse(MMLReader& reader)
{
    bool anyMarkup = false;
    for (;;) {
        const std::u16string& text = reader.ReadTextUntil('<');
        if (text == u" ") {
            if (OnText(" "))
                return anyMarkup;
        } else if (!text.empty()) {
            const bool hasReferences = text.find('&') != text.npos;
            if (OnText(hasReferences ? MString(DecodeXmlEntities(text)) : MString(text)))
                return anyMarkup;
        }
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
    attributes.Clear();
    return OnElement(std::move(name), attributes, true);
}

// What begins with "<!".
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
    const MString name = Share(reader.ReadWord());
    if (name.IsEmpty())
        ThrowInvalid("No element name found.");
    attributes.Clear();

    bool isEmpty = false;
    for (;;) {
        const char16_t special = reader.PeekSpecial();
        if (special == 0) {
            const std::u16string_view attribute = reader.ReadWord();
            if (attribute != u"?") {
                ParseAttribute(reader, attribute);
                continue;
            }
            if (reader.NextSpecial() != '>')
                ThrowInvalid("Invalid special element sequence.");
            isEmpty = true;
            break;
        }
        reader.NextSpecial();
        if (special == '>')
            break;
        if (special != '/')
            ThrowInvalid("Special character found where attribute expected.");
        if (reader.NextSpecial() != '>')
            ThrowInvalid("Invalid element finishing sequence.");
        if (OnElement(name, attributes, false))
            return true;
        isEmpty = true;
        break;
    }

    if (name[0] != '?')
        return OnElement(name, attributes, isEmpty);
    for (const MAttribute& attribute : attributes)
        if (attribute.name.EqualsNoCase("encoding")) {
            reader.SetEncoding(attribute.value);
            break;
        }
    return false;
}

void MMLParser::ParseAttribute(MMLReader& reader, std::u16string_view word)
{
    MAttribute attribute{ Share(word), {} };
    if (reader.NextSpecial() != '=')
        ThrowInvalid("Invalid character found where attribute expected.");

    const std::u16string_view value = reader.NextSpecial() == '"' ? reader.ReadRawUntil('"') : reader.ReadWord();
    attribute.value = value.find('&') == value.npos ? Share(value) : MString(DecodeXmlEntities(value));

    // Documents of the system list them in order already.
    int place = attributes.Count();
    while (place > 0 && MString::CompareNoCase(attributes[place - 1].name, attribute.name) >= 0)
        --place;
    attributes.Insert(place, std::move(attribute));
}
