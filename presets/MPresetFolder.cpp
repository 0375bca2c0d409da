/*
 * Walks the element tree of a library and wraps what it meets as folders and presets. Each result
 * shares ownership of the whole document, so it may outlive the folder it came from. FindIn finds
 * a folder of an earlier document again in a later one: it works down from the root and goes by
 * place first, then by name and contents.
 */
#include "presets/MPresetFolder.h"

#include "presets/PresetTree.h"

#include <algorithm>
#include <set>

namespace {

template <typename Item>
std::vector<Item> ShareAll(const MPresetFolder& owner, const PresetTree::Elements& elements)
{
    std::vector<Item> items;
    items.reserve(elements.size());
    for (const MXMLElement* element : elements)
        items.emplace_back(owner.Share(*element));
    return items;
}

bool HaveSameName(const MXMLElement* folder, const MXMLElement* other)
{
    return folder->GetAttribute(PresetTree::folderName) == other->GetAttribute(PresetTree::folderName);
}

// Whether a folder still holds one of the presets that it held before, or still none.
bool IsAkin(const MXMLElement& before, const MXMLElement& now)
{
    const std::set<std::u16string> known = PresetTree::CollectFingerprints(before);
    const std::set<std::u16string> present = PresetTree::CollectFingerprints(now);
    const auto isPresent = [&](const std::u16string& fingerprint) { return present.contains(fingerprint); };
    // With {a, b} before, {b, c} is akin and {c} isn't. An empty folder is akin only to an empty
    // one.
    return known.empty() ? present.empty() : std::ranges::any_of(known, isPresent);
}

} // namespace

MString MPresetFolder::GetName() const
{
    return element->GetParent() ? element->GetAttribute(PresetTree::folderName) : MString();
}

std::optional<MPresetFolder> MPresetFolder::GetParent() const
{
    if (const MXMLElement* parent = element->GetParent())
        return MPresetFolder(Share(*parent));
    return std::nullopt;
}

MPresetFolder MPresetFolder::GetRoot() const
{
    const MXMLElement* root = element.get();
    while (root->GetParent())
        root = root->GetParent();
    return MPresetFolder(Share(*root));
}

std::vector<MPresetFolder> MPresetFolder::GetFolders() const
{
    return ShareAll<MPresetFolder>(*this, PresetTree::GetFolders(*element));
}

std::vector<MPreset> MPresetFolder::GetPresets() const
{
    return ShareAll<MPreset>(*this, PresetTree::GetPresets(*element));
}

std::vector<MPreset> MPresetFolder::CollectPresets() const
{
    return ShareAll<MPreset>(*this, PresetTree::CollectPresetNodes(*element));
}

// The recursion finds the parent first, so a folder is sought only among the subfolders of its own
// parent. The root matches whatever root is given.
MXMLElement* MPresetFolder::FindIn(const MXMLElement& root) const
{
    const std::optional<MPresetFolder> parent = GetParent();
    if (!parent)
        return const_cast<MXMLElement*>(&root); // like the children of a constant element
    const MXMLElement* presentParent = parent->FindIn(root);
    if (!presentParent)
        return nullptr;

    // New folders come last, so the place tells the folder until one is renamed or goes.
    const PresetTree::Elements before = PresetTree::GetFolders(parent->GetElement());
    PresetTree::Elements now = PresetTree::GetFolders(*presentParent);
    const std::size_t place = std::ranges::find(before, element.get()) - before.begin();
    // A shorter list means that a folder has gone and places may have shifted. The size check also
    // keeps this index and the comparison below within `now`.
    MXMLElement* inPlace = now.size() >= before.size() ? now[place] : nullptr;
    if (inPlace && std::equal(before.begin(), before.end(), now.begin(), HaveSameName))
        return inPlace;

    // Then one of the same name may be another that was renamed.
    std::erase_if(now,
        [&](const MXMLElement* other) { return !HaveSameName(element.get(), other) || !IsAkin(*element, *other); });
    // Several akin folders of the name may remain. The one at the old place wins; otherwise the
    // answer is certain only if there is just one.
    if (std::ranges::find(now, inPlace) != now.end())
        return inPlace;
    return now.size() == 1 ? now[0] : nullptr;
}
