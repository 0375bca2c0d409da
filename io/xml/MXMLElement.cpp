/*
 * Keeps a tree of elements in which each parent owns its children and each child points back to
 * its parent. Lookups of attributes go through one binary search, which relies on the list staying
 * sorted; children keep their order and are searched from first to last. Code that puts children
 * into `subItems` must also set their `parent`, as GetDepth and Remove follow it.
 */
#include "io/xml/MXMLElement.h"

#include <algorithm>
#include <utility>

MXMLElement::MXMLElement(MString name, MString text)
    : name(std::move(name))
    , text(std::move(text))
{
}

// Copies the whole subtree. The copy is a root: its `parent` stays null until it is put into a
// tree.
MXMLElement::MXMLElement(const MXMLElement& source)
    : name(source.name)
    , text(source.text)
    , attributes(source.attributes)
{
    CopySubItems(source);
}

MXMLElement& MXMLElement::operator=(const MXMLElement& source)
{
    // The source may be a part of this very tree, so it is copied before anything is destroyed.
    MXMLElement copy(source);
    name = std::move(copy.name);
    text = std::move(copy.text);
    attributes = std::move(copy.attributes);
    ClearSubItems();
    subItems = std::move(copy.subItems);
    // The children were made for the local copy and still point to it, which is about to be
    // destroyed.
    for (MXMLElement& child : *this)
        child.parent = this;
    return *this;
}

// Children are compared recursively and in order, so the same children in another order make the
// elements unequal.
bool MXMLElement::operator==(const MXMLElement& other) const
{
    return name == other.name && text == other.text
        && std::equal(attributes.begin(), attributes.end(), other.attributes.begin(), other.attributes.end())
        && std::equal(subItems.begin(), subItems.end(), other.subItems.begin(), other.subItems.end(),
            [](const auto& mine, const auto& others) { return *mine == *others; });
}

MXMLElement::~MXMLElement() = default;

int MXMLElement::GetDepth() const
{
    int depth = 0;
    for (const MXMLElement* above = parent; above; above = above->parent)
        ++depth;
    return depth;
}

// Gives the place of the attribute, or the place where it has to be inserted to keep the order.
// With "a", "c" and "e", a search for "d" looks at "c", then at "e", and returns 2 with `found`
// false. The list must be sorted by this same comparison, or existing attributes are missed.
int MXMLElement::FindAttributePlace(const MString& wanted, bool& found) const
{
    int low = 0;
    int high = attributes.Count();
    const MAttribute* sorted = attributes.Data();
    while (low < high) {
        const int middle = (low + high) / 2;
        const int order = MString::CompareNoCase(sorted[middle].name, wanted);
        if (order == 0) {
            found = true;
            return middle;
        }
        if (order < 0)
            low = middle + 1;
        else
            high = middle;
    }
    found = false;
    return low;
}

const MString* MXMLElement::FindAttribute(const MString& wanted) const
{
    bool found;
    const int place = FindAttributePlace(wanted, found);
    return found ? &attributes[place].value : nullptr;
}

MString MXMLElement::GetAttribute(const MString& wanted, const MString& defaultValue) const
{
    const MString* value = FindAttribute(wanted);
    return value ? *value : defaultValue;
}

// For attributes without a sensible default: a missing one raises, while an empty one is returned
// as it is.
MString MXMLElement::GetRequiredAttribute(const MString& wanted) const
{
    if (const MString* value = FindAttribute(wanted))
        return *value;
    throw MException("Could not find required attribute (" + wanted + ").");
}

void MXMLElement::SetAttribute(const MString& wanted, MString value)
{
    bool found;
    const int place = FindAttributePlace(wanted, found);
    if (found)
        attributes[place].value = std::move(value);
    else
        attributes.Insert(place, { wanted, std::move(value) });
}

void MXMLElement::SetInt64Attribute(const MString& wanted, std::int64_t value)
{
    SetAttribute(wanted, MString::FromInt64(value));
}

void MXMLElement::SetUInt64Attribute(const MString& wanted, std::uint64_t value)
{
    SetAttribute(wanted, MString::FromUInt64(value));
}

void MXMLElement::SetDoubleAttribute(const MString& wanted, double value)
{
    // Digits after the twelfth are lost: 0.1234567890123 is stored as 0.123456789012.
    SetAttribute(wanted, MString::FromFloat64(value, storedDigits));
}

void MXMLElement::RemoveAttribute(const MString& wanted)
{
    bool found;
    const int place = FindAttributePlace(wanted, found);
    if (found)
        attributes.Delete(place);
}

MXMLElement* MXMLElement::FindSubItem(const MString& wanted) const
{
    for (MXMLElement& child : *this)
        if (child.name.EqualsNoCase(wanted))
            return &child;
    return nullptr;
}

MXMLElement& MXMLElement::GetRequiredSubItem(const MString& wanted) const
{
    if (MXMLElement* child = FindSubItem(wanted))
        return *child;
    throw MException("Could not find required subitem (" + wanted + ").");
}

MXMLElement& MXMLElement::GetOrAddSubItem(const MString& wanted)
{
    MXMLElement* child = FindSubItem(wanted);
    return child ? *child : AddSubItem(wanted);
}

// A child of the right name that lacks the attribute, or has another value, is passed over and the
// search goes on.
MXMLElement* MXMLElement::FindChildWithAttribute(
    const MString& wanted, const MString& attribute, const MString& value) const
{
    for (MXMLElement& child : *this)
        if (const MString* found = child.name.EqualsNoCase(wanted) ? child.FindAttribute(attribute) : nullptr)
            if (found->EqualsNoCase(value))
                return &child;
    return nullptr;
}

// The reference stays valid when more children are added, as the list holds pointers and the
// element itself doesn't move.
MXMLElement& MXMLElement::AddSubItem(MString childName, MString childText)
{
    MXMLElement& child = *subItems.Add(std::make_unique<MXMLElement>(std::move(childName), std::move(childText)));
    child.parent = this;
    return child;
}

void MXMLElement::CopySubItems(const MXMLElement& source)
{
    // The count is taken first, so that an element can take copies of its own children.
    const int count = source.subItems.Count();
    subItems.Reserve(subItems.Count() + count);
    // Each child is copied with its whole subtree, and only then gets this element as its parent.
    for (int i = 0; i < count; ++i)
        subItems.Add(std::make_unique<MXMLElement>(*source.subItems[i]))->parent = this;
}

void MXMLElement::RemoveSubItems(const MString& wanted)
{
    // Goes backwards, because a deletion moves the later children down by one and a forward loop
    // would skip the next one.
    for (int i = subItems.Count() - 1; i >= 0; --i)
        if (subItems[i]->name.EqualsNoCase(wanted))
            subItems.Delete(i);
}

void MXMLElement::ClearSubItems()
{
    subItems.Clear();
}

void MXMLElement::Clear()
{
    text.Clear();
    attributes.Clear();
    ClearSubItems();
}

// A root has no owner that could destroy it, so it only loses its children; its name, text and
// attributes stay.
void MXMLElement::Remove()
{
    if (!parent)
        return ClearSubItems();
    MOwnedList<MXMLElement>& siblings = parent->subItems;
    // From the end, so that taking back what was just added costs nothing.
    int own = siblings.Count() - 1;
    // Needs no lower bound, as an element with a parent is always in that parent's list.
    while (siblings[own].get() != this)
        --own;
    // Destroys this element, so nothing may touch its members after this line, and the caller's
    // references to it are void.
    siblings.Delete(own);
}
