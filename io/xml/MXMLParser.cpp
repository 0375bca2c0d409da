/*
 * Builds a tree of elements from the tags and texts that the markup parser reports. ParseStream
 * clears the target, lets a Builder fill it and then checks that a root was found and closed. The
 * Builder follows the open elements with one pointer and a depth. The other entry points only
 * prepare the stream and end in ParseStream.
 */
#include "io/xml/MXMLParser.h"

#include "io/MStdFileStream.h"
#include "io/MZLibStream.h"
#include "io/xml/MMLParser.h"
#include "io/xml/MXMLElement.h"

class MXMLParser::Builder : public MMLParser {
public:
    Builder(MXMLElement& root, Rest rest)
        : root(root)
        , rest(rest)
    {
    }

    bool HasRoot() const { return hasRoot; }

    // An element that is still open when parsing ends has lost its end.
    void CheckClosed() const
    {
        if (current)
            ThrowInvalid("Closing element is missing.");
    }

private:
    bool OnElement(MString name, MList<MAttribute>& attributes, bool closing) override
    {
        if (closing) {
            if (!current || !current->GetName().EqualsNoCase(name))
                ThrowInvalid("Invalid closing element name.");
            // The depth decides, not the parent, because the root being filled may itself be a
            // child in a larger tree.
            current = --depth > 0 ? current->GetParent() : nullptr;
            // True ends the parsing, so input behind the root stays unread. With Rest::Refused the
            // parsing goes on, and a further element or text raises an error.
            return !current && rest == Rest::Unread;
        }
        if (++depth > MXMLElement::maximalLevels)
            ThrowInvalid("Elements are nested too deeply.");
        if (++count > maximalElements)
            ThrowInvalid("There are too many elements.");
        if (current) {
            current = &current->AddSubItem(std::move(name));
        } else {
            if (hasRoot)
                ThrowInvalid("There are elements behind the end of the document.");
            current = &root;
            hasRoot = true;
            root.SetName(std::move(name));
        }
        current->attributes
            = MList<MAttribute>(std::make_move_iterator(attributes.begin()), std::make_move_iterator(attributes.end()));
        return false;
    }

    bool OnText(MString text) override
    {
        // The blanks and line ends that lay out a document between its tags vanish here and never
        // become text.
        text.Trim();
        if (text.IsEmpty())
            return false;
        if (!current)
            throw MException("Text outside of any element.");
        // Pieces separated by children are joined with one blank: "a<b/>c" gives the text "a c".
        if (current->text.IsEmpty())
            current->text = std::move(text);
        else
            current->text += " " + text;
        return false;
    }

    MXMLElement& root;
    const Rest rest;
    MXMLElement* current = nullptr; // the innermost open element
    // Number of open elements; 1 while only the root is open.
    int depth = 0;
    int count = 0;
    bool hasRoot = false;
};

bool MXMLParser::ParseStream(MXMLElement& element, MStream& stream, Rest rest)
{
    element.Clear();
    MMLReader reader(stream);
    Builder builder(element, rest);
    if (!builder.Parse(reader))
        return false;
    if (!builder.HasRoot())
        ThrowNoElements();
    builder.CheckClosed();
    return true;
}

bool MXMLParser::ParseFile(MXMLElement& element, const MString& path)
{
    MStdFileStream file(path, MFileMode::Read);
    return ParseStream(element, file);
}

bool MXMLParser::ParseZLibOrPlain(MXMLElement& element, MStream& stream)
{
    // The document may lie behind other data, so the second try returns to this place and not to
    // 0.
    const std::int64_t start = stream.GetPosition();
    MZLibStream plain(stream, MZLibStream::Mode::Decompress);
    try {
        if (ParseStream(element, plain))
            return true;
    } catch (const MException&) {
        // Data that doesn't inflate at all may be plain text; the second try tells.
        if (plain.GetPosition() > 0)
            throw;
    }
    stream.Seek(start);
    return ParseStream(element, stream);
}

void MXMLParser::ThrowNoElements()
{
    throw MException("The XML does not contain any elements.");
}
