/*
 * Moves settings between a client and the library of its kind. Loading by index, offset or chance
 * goes through LoadChosen, which updates the current mark, then through LoadPreset and Apply,
 * which checks the kind, hands the settings to the client and posts the event. Storing goes the
 * other way: the client fills an element that the library then takes in, and the current mark is
 * left alone.
 */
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

bool MPresetManager::Apply(MXMLElement contents)
{
    // The check comes before the client sees the contents, since settings of another kind might
    // only reset it.
    if (!kind.HasSettings(contents))
        throw MException(Translate("These settings are of another kind."), MException::InvalidData);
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
        // The original code is passed on, so callers can still tell the kinds of error apart.
        throw MException(message, error.GetCode());
    }
}

bool MPresetManager::LoadChosen(const MPresetFolder& root, const std::function<int(int count)>& choose)
{
    const PresetTree::Elements presets = PresetTree::CollectPresetNodes(root.GetElement());
    const int count = static_cast<int>(presets.size());
    // `choose` isn't called for an empty library, so it may divide by the count.
    const int index = count > 0 ? choose(count) : -1;
    if (index < 0 || index >= count)
        return false;
    const MPreset chosen(root.Share(*presets[index]));
    current = { index }; // the next step leads past it, also when it is damaged
    if (LoadPreset(chosen))
        current = MPresetMark::Of(chosen);
    // True means that there was a preset to load, even if the client had nothing to load it into.
    return true;
}

bool MPresetManager::LoadPresetByIndex(int index)
{
    return LoadChosen(library.Read(), [&](int) { return index; });
}

bool MPresetManager::LoadPresetByOffset(const MPresetFolder& root, int offset)
{
    const MPresetMark mark = current;
    const std::optional<MPreset> present = mark.FindIn(root);
    // 64 bits keep a large offset from overflowing.
    std::int64_t place = std::int64_t{ present ? present->GetPosition() : std::max(mark.position, 0) } + offset;
    // The preset that followed one that has gone is now in its place.
    const bool isGone = !present && (mark.checksum != 0 || mark.position < 0);
    if (isGone && offset > 0)
        --place;
    // The remainder of a negative place is negative, hence the added count: -1 of 5 gives 4.
    return LoadChosen(root, [&](int count) { return static_cast<int>((place % count + count) % count); });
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
    // No name is set here, because Replace keeps the old one.
    return library.Replace(preset, contents);
}
