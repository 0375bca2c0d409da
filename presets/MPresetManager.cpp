#include "presets/MPresetManager.h"

#include "core/SharedRandom.h"
#include "io/xml/MXMLDocument.h"
#include "presets/MBredPreset.h"
#include "presets/PresetTree.h"

#include <climits>

MPresetManager::MPresetManager(const MPresetKind& kind, MPresetClient& client)
    : kind(kind)
    , library(kind.typeName)
    , client(client)
{
}

void MPresetManager::StoreCurrentPresetIndex(const MXMLDocument& document, MShared<int>& index)
{
    std::int64_t stored = index;
    document.Store("CurrentPresetIndex", stored, stored);
    if (document.IsLoading())
        index = static_cast<int>(std::clamp<std::int64_t>(stored, INT_MIN, INT_MAX));
}

bool MPresetManager::Apply(MXMLElement contents)
{
    // Some clients store the index with their settings. In a preset it tells where its author stood at the time.
    contents.RemoveAttribute("CurrentPresetIndex");
    if (!client.StorePreset(MXMLDocument::Load(contents)))
        return false;
    onPresetLoaded.Post({});
    return true;
}

bool MPresetManager::LoadPreset(const MPreset& preset)
{
    return Apply(preset.GetContents());
}

bool MPresetManager::LoadChosen(const std::function<int(int count)>& choose)
{
    const MPresetFolder root = library.Read();
    const PresetTree::Elements presets = PresetTree::CollectPresetNodes(root.GetElement());
    const int count = static_cast<int>(presets.size());
    const int index = count > 0 ? choose(count) : -1;
    if (index < 0 || index >= count)
        return false;
    Apply(PresetTree::LoadCompressedPresetContents(*presets[index]));
    currentIndex = index;
    return true;
}

bool MPresetManager::LoadPresetByIndex(int index)
{
    return LoadChosen([&](int) { return index; });
}

bool MPresetManager::LoadPresetByOffset(int offset)
{
    return LoadChosen([&](std::int64_t count) {
        // A hundred times around the library backwards; what lies further back is the first preset.
        const std::int64_t place = std::int64_t{ currentIndex } + offset + 100 * count;
        return static_cast<int>(std::max<std::int64_t>(place, 0) % count);
    });
}

bool MPresetManager::LoadRandomPreset()
{
    return LoadChosen(SharedRandom::DrawIndex);
}

int MPresetManager::GenerateRandomSettingsSmart()
{
    const std::optional<MBredPreset> bred = MBredPreset::Breed(library.Read());
    return bred && Apply(bred->contents) ? bred->variety : 0;
}

std::optional<MPreset> MPresetManager::AddPreset(const MPresetFolder& folder, const MString& name)
{
    MXMLElement contents(PresetTree::presetTag);
    if (!client.StorePreset(MXMLDocument::Save(contents)))
        return std::nullopt;
    if (kind.hasNames)
        contents.SetAttribute(PresetTree::presetName, name);
    return library.Add(folder, contents);
}

std::optional<MPreset> MPresetManager::ReplacePreset(const MPreset& preset)
{
    MXMLElement contents(PresetTree::presetTag);
    if (!client.StorePreset(MXMLDocument::Save(contents)))
        return std::nullopt;
    return library.Replace(preset, contents);
}
