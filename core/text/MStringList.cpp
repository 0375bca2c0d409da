/*
 * Keeps, searches and joins lists of texts. AddSorted, BinarySearch and Sort share the order of
 * IsLess, and the search relies on the list being in that order.
 */
#include "core/text/MStringList.h"

namespace {

bool IsLess(const MString& a, const MString& b)
{
    return MString::CompareNoCase(a, b) < 0;
}

} // namespace

int MStringList::AddSorted(MString text)
{
    // A new text lands before those equal to it.
    const auto at = std::find_if(begin(), end(), [&](const MString& item) { return !IsLess(item, text); });
    const int index = static_cast<int>(at - begin());
    Insert(index, std::move(text));
    return index;
}

int MStringList::BinarySearch(const MString& text) const
{
    const auto found = std::lower_bound(begin(), end(), text, IsLess);
    // lower_bound may stop at a greater text, so equality needs its own test.
    return found != end() && found->EqualsNoCase(text) ? static_cast<int>(found - begin()) : -1;
}

void MStringList::Sort()
{
    std::sort(begin(), end(), IsLess);
}

MString MStringList::GetFirstOrEmpty() const
{
    return IsEmpty() ? MString() : (*this)[0];
}

MString MStringList::Join(const MString& separator) const
{
    // Starting with the first text puts separators only between texts.
    MString result = GetFirstOrEmpty();
    for (int i = 1; i < Count(); ++i) {
        result += separator;
        result += (*this)[i];
    }
    return result;
}
