#pragma once

#include "core/MList.h"
#include "io/xml/MAttribute.h"
#include "io/xml/MXMLWriter.h"

#include <cstdint>

class MStream;

// One element of a document: a name, a text, attributes and child elements ("sub-items") that it owns. A document is
// its root element.
//
// Names are found without regard to ASCII case and accents. Attributes are always sorted by name, so written documents
// list them alphabetically. An element stays at its address for as long as it lives.
class MXMLElement {
public:
    // The nesting limit; real settings nest only a few levels deep. Documents made to overflow the stack of whatever
    // visits them are refused.
    static constexpr int maximalLevels = 1000;

    explicit MXMLElement(MString name = {}, MString text = {});
    MXMLElement(const MXMLElement& source);
    // Replaces everything but the element's own place in its tree.
    MXMLElement& operator=(const MXMLElement& source);
    ~MXMLElement();
    bool operator==(const MXMLElement& other) const; // of the contents, not of the places in their trees

    const MString& GetName() const { return name; }
    void SetName(MString newName) { name = std::move(newName); }
    const MString& GetText() const { return text; }
    void SetText(MString newText) { text = std::move(newText); }
    MXMLElement* GetParent() const { return parent; } // null for a root
    int GetDepth() const; // 0 for a root

    // Attributes. Setting one that exists keeps the spelling of its name.
    const MList<MAttribute>& GetAttributes() const { return attributes; }
    MString GetAttribute(const MString& name, const MString& defaultValue = {}) const;
    MString GetRequiredAttribute(const MString& name) const;
    void SetAttribute(const MString& name, MString value);
    void SetInt64Attribute(const MString& name, std::int64_t value);
    void SetUInt64Attribute(const MString& name, std::uint64_t value);
    static constexpr int storedDigits = 12; // significant digits
    void SetDoubleAttribute(const MString& name, double value);
    void RemoveAttribute(const MString& name);

    // Null when there is no such attribute. The pointer is valid until the attributes change.
    const MString* FindAttribute(const MString& name) const;
    bool HasAttribute(const MString& name) const { return FindAttribute(name) != nullptr; }

    // Child elements, in document order: "for (MXMLElement& child : element)". MXMLElementIterator visits those of one
    // name, MXMLTreeIterator the whole tree.
    class Iterator;
    Iterator begin() const;
    Iterator end() const;
    int GetSubItemCount() const { return subItems.Count(); }
    MXMLElement& GetSubItem(int index) const { return *subItems[index]; }

    // The first child of that name.
    MXMLElement* FindSubItem(const MString& name) const;
    MXMLElement& GetRequiredSubItem(const MString& name) const;
    MXMLElement& GetOrAddSubItem(const MString& name);
    bool HasSubItem(const MString& name) const { return FindSubItem(name) != nullptr; }
    // The first child of that name whose attribute has the value, which is compared like a name.
    MXMLElement* FindChildWithAttribute(const MString& name, const MString& attribute, const MString& value) const;

    MXMLElement& AddSubItem(MString name, MString text = {});
    void CopySubItems(const MXMLElement& source); // appends them to the existing children
    void RemoveSubItems(const MString& name); // all of that name
    void ClearSubItems();
    void Clear(); // everything but the name
    // Removes this element from its parent and destroys it.
    void Remove();

    // Mixes another element's settings into this one at random, like a genetic crossover, using SharedRandom. The
    // source is used up: its children that have a counterpart here are gone afterwards.
    enum class Crossover { AllLevels, OneLevel }; // with OneLevel, a child is either kept or replaced whole
    void RandomCrossover(MXMLElement& source, Crossover depth = Crossover::AllLevels);

    // Bytes as the element's text: upper-case hexadecimal digits, two a byte, of the bytes or of a zlib stream that
    // holds them. Nothing in the text tells which; the reader has to know.
    void SetData(MStream& source, bool compress); // from the stream's start to its end
    void SetDataFromBuffer(const void* bytes, int count, bool compress);
    void GetData(MStream& target, bool compressed) const; // leaves the target positioned at the start of the data
    // Raises when compressed data is too short to fill the buffer. Uncompressed data is read as far as it fits.
    void GetDataToBuffer(void* buffer, int size, bool compressed) const;
    // A whole document as another element's text.
    void StoreElementAsData(
        const MXMLElement& document, bool compress, MXMLWriter::Form form = MXMLWriter::Form::Compact);
    void LoadElementFromData(MXMLElement& document, bool compressed) const;

private:
    friend class MXMLParser;

    int FindAttributePlace(const MString& name, bool& found) const;

    MXMLElement* parent = nullptr;
    MString name;
    MString text;
    MList<MAttribute> attributes; // sorted by name
    MOwnedList<MXMLElement> subItems;
};

class MXMLElement::Iterator {
public:
    using Place = const std::unique_ptr<MXMLElement>*;

    explicit Iterator(Place place)
        : place(place)
    {
    }
    MXMLElement& operator*() const { return **place; }
    Iterator& operator++()
    {
        ++place;
        return *this;
    }
    bool operator==(const Iterator&) const = default;

private:
    Place place;
};

inline MXMLElement::Iterator MXMLElement::begin() const
{
    return Iterator(subItems.Data());
}
inline MXMLElement::Iterator MXMLElement::end() const
{
    return Iterator(subItems.Data() + subItems.Count());
}
