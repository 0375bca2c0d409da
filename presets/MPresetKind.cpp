/*
 * Decides whether settings belong to a kind by comparing the names of child elements and
 * attributes with the beginnings that the kind lists. CanLoad unpacks a stored preset first and
 * applies the same test.
 */
#include "presets/MPresetKind.h"

#include "core/MGuard.h"
#include "presets/PresetTree.h"

#include <algorithm>

bool MPresetKind::HasSettings(const MXMLElement& contents) const
{
    const auto isSetting = [&](const MString& name) {
        return std::ranges::any_of(settingNames, [&](const MString& start) { return name.FindNoCase(start) == 0; });
    };
    for (const MXMLElement& child : contents)
        if (isSetting(child.GetName()))
            return true;
    // Counts as 0 or 1, so an element with nothing but its name is empty too.
    const int nameCount = contents.HasAttribute(PresetTree::presetName);
    const bool isEmpty = contents.GetSubItemCount() == 0 && contents.GetAttributes().Count() == nameCount;
    return settingNames.empty() || (mayBeEmpty && isEmpty)
        || std::ranges::any_of(contents.GetAttributes(), isSetting, &MAttribute::name);
}

bool MPresetKind::CanLoad(const MXMLElement& preset) const
{
    // The false is the result when unpacking raises.
    return MGuard("PresetTree::LoadCompressedPresetContents", false,
        [&] { return HasSettings(PresetTree::LoadCompressedPresetContents(preset)); });
}
