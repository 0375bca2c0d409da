#include "core/files/MFileTypeFilter.h"

#include "core/files/MFilePath.h"

MFileTypeFilter::MFileTypeFilter(const MString& description, const MString& extensionText)
    : description(description)
{
    extensionText.Split(u';', extensions);
    extensions.Sort();
}

bool MFileTypeFilter::Accepts(const MString& fileName) const
{
    return extensions.IsEmpty() || extensions.BinarySearch(MFilePath::GetExtension(fileName)) >= 0;
}

bool MFileTypeFilters::Accepts(const MString& fileName) const
{
    return IsEmpty()
        || std::any_of(begin(), end(), [&](const MFileTypeFilter& filter) { return filter.Accepts(fileName); });
}

MString MFileTypeFilters::GetOnlyExtension() const
{
    return Count() == 1 && (*this)[0].extensions.Count() == 1 ? (*this)[0].extensions[0] : MString();
}
