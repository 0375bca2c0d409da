#include "presets/MPresetFolder.h"

#include "presets/PresetTree.h"

#include <algorithm>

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

PresetTree::Elements GetFoldersNamed(const MXMLElement& parent, const MString& name)
{
    PresetTree::Elements folders = PresetTree::GetFolders(parent);
    std::erase_if(
        folders, [&](const MXMLElement* other) { return other->GetAttribute(PresetTree::folderName) != name; });
    return folders;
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

MXMLElement* MPresetFolder::FindIn(const MXMLElement& root) const
{
    const std::optional<MPresetFolder> parent = GetParent();
    if (!parent)
        return const_cast<MXMLElement*>(&root); // like the children of a constant element
    const MXMLElement* presentParent = parent->FindIn(root);
    if (!presentParent)
        return nullptr;

    // New folders come last, so those of one name keep their order until one of them goes.
    const PresetTree::Elements before = GetFoldersNamed(parent->GetElement(), GetName());
    const PresetTree::Elements now = GetFoldersNamed(*presentParent, GetName());
    if (now.size() < before.size())
        return nullptr;
    return now[std::find(before.begin(), before.end(), element.get()) - before.begin()];
}
