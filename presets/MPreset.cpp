/*
 * Describes a preset by its element in a library, and finds the same preset in another tree.
 * Within one tree elements are compared by address. Across trees that is impossible, so FindIn
 * first finds the folder and then compares names and fingerprints.
 */
#include "presets/MPreset.h"

#include "core/text/Translate.h"
#include "presets/MPresetFolder.h"
#include "presets/PresetTree.h"

#include <algorithm>

using namespace PresetTree;

namespace {

// Gives the size of the list when the element isn't in it, which is no valid index.
int FindPlace(const Elements& elements, const MXMLElement& wanted)
{
    return static_cast<int>(std::find(elements.begin(), elements.end(), &wanted) - elements.begin());
}

// Presets without a name are namesakes of one another, which is why FindIn asks HasName before it
// trusts a name.
Elements GetNamesakes(const MXMLElement& folder, const MXMLElement& preset)
{
    Elements presets = GetPresets(folder);
    const MString name = preset.GetAttribute(presetName);
    std::erase_if(presets, [&](const MXMLElement* other) { return other->GetAttribute(presetName) != name; });
    return presets;
}

Elements KeepCopies(Elements presets, const MXMLElement& preset)
{
    const std::u16string fingerprint = GetFingerprint(preset);
    std::erase_if(presets, [&](const MXMLElement* other) { return GetFingerprint(*other) != fingerprint; });
    return presets;
}

} // namespace

bool MPreset::HasName() const
{
    return element->HasAttribute(presetName);
}

MString MPreset::GetName() const
{
    const MString name = element->GetAttribute(presetName);
    return name.IsEmpty() ? Translate("Unnamed preset") : name;
}

MXMLElement MPreset::GetContents() const
{
    return LoadCompressedPresetContents(*element);
}

MPresetFolder MPreset::GetFolder() const
{
    return MPresetFolder({ element, element->GetParent() });
}

int MPreset::GetPosition() const
{
    return FindPlace(CollectPresetNodes(GetFolder().GetRoot().GetElement()), *element);
}

MXMLElement* MPreset::FindIn(const MXMLElement& root, Replaced replaced) const
{
    const MXMLElement* folder = GetFolder().FindIn(root);
    if (!folder)
        return nullptr;
    const Elements before = GetNamesakes(*element->GetParent(), *element);
    const Elements now = GetNamesakes(*folder, *element);
    // A name that is unique in both folders is enough here, even if the contents differ. With
    // several namesakes it wouldn't be clear which one was replaced.
    if (replaced == Replaced::Counts && HasName() && before.size() == 1 && now.size() == 1)
        return now[0];

    const Elements copies = KeepCopies(now, *element);
    if (copies.empty())
        return nullptr;
    // Identical copies are told apart by their order. If this was the third of three copies and
    // two are left, its place 2 is limited to 1, the last one.
    return copies[std::min<std::size_t>(FindPlace(KeepCopies(before, *element), *element), copies.size() - 1)];
}
