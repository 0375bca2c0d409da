#include "presets/MPresetManager.h"

#include "core/SharedRandom.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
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
    // Some clients store the current preset's index with their settings, where it means nothing once they are a preset.
    contents.RemoveAttribute("CurrentPresetIndex");
    if (!client.StorePreset(MXMLDocument::Load(contents)))
        return false;
    onPresetLoaded.Post({});
    return true;
}

bool MPresetManager::LoadPreset(const MPreset& preset)
{
    try {
        return Apply(preset.GetContents());
    } catch (const MException& error) {
        const MString message
            = Format(Translate("The preset \"{0}\" can't be loaded. {1}"), preset.GetName(), error.GetMessage());
        throw MException(message, error.GetCode());
    }
}

bool MPresetManager::LoadChosen(const MPresetFolder& root, const std::function<int(int count)>& choose)
{
    const PresetTree::Elements presets = PresetTree::CollectPresetNodes(root.GetElement());
    const int count = static_cast<int>(presets.size());
    const int index = count > 0 ? choose(count) : -1;
    if (index < 0 || index >= count)
        return false;
    try {
        LoadPreset(MPreset(root.Share(*presets[index])));
    } catch (const MException&) {
        currentIndex = index;
        throw;
    }
    currentIndex = index;
    return true;
}

bool MPresetManager::LoadPresetByIndex(int index)
{
    return LoadChosen(library.Read(), [&](int) { return index; });
}

bool MPresetManager::LoadPresetByOffset(const MPresetFolder& root, int offset)
{
    return LoadChosen(root, [&](std::int64_t count) {
        // The added 100 * count lets negative offsets wrap around; an offset further back than that gives the first
        // preset.
        const std::int64_t place = std::int64_t{ currentIndex } + offset + 100 * count;
        return static_cast<int>(std::max<std::int64_t>(place, 0) % count);
    });
}

bool MPresetManager::LoadRandomPreset()
{
    return LoadChosen(library.Read(), SharedRandom::DrawIndex);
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
