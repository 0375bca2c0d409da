/*
 * Breeds new settings by drawing one preset and crossing it in turn with several others. The
 * choice of the folder also decides how many partners there are and how the variety is counted.
 */
#include "presets/MBredPreset.h"

#include "core/SharedRandom.h"
#include "presets/PresetTree.h"

#include <algorithm>
#include <climits>
#include <cmath>

using namespace PresetTree;

namespace {

struct Source {
    const MXMLElement* folder;
    bool isMulti = false;
};

Source ChooseSource(const MXMLElement& root)
{
    const MXMLElement* single = root.FindChildWithAttribute(folderTag, folderName, "Randomizer");
    // With both folders present, a random switch decides. If it turns "Randomizer" down but there
    // is no "Randomizer Multi", the last line still returns the former.
    if (single && !SharedRandom::DrawSwitch())
        return { single };
    if (const MXMLElement* multi = root.FindChildWithAttribute(folderTag, folderName, "Randomizer Multi"))
        return { multi, true };
    return { single ? single : &root };
}

// Draws without putting back, so that no preset is crossed with itself. The list must not be
// empty.
MXMLElement TakeAtRandom(Elements& presets)
{
    const auto drawn = presets.begin() + SharedRandom::DrawIndex(static_cast<int>(presets.size()));
    const MXMLElement& preset = **drawn;
    presets.erase(drawn);
    return LoadCompressedPresetContents(preset);
}

} // namespace

std::optional<MBredPreset> MBredPreset::Breed(const MPresetFolder& library)
{
    const Source source = ChooseSource(library.GetElement());
    Elements presets = CollectPresetNodes(*source.folder);
    const int count = static_cast<int>(presets.size());
    if (count < 2)
        return std::nullopt;

    MBredPreset bred{ TakeAtRandom(presets) };
    // For "Randomizer Multi", 10 presets give 5 partners and 40 give 8. Otherwise 2 give 1, 30
    // give 3 and 300 give 5. With at least two presets, the first draw always leaves enough for
    // the partners.
    const int partners
        = source.isMulti ? std::min(count / 2, 8) : std::min(static_cast<int>(std::pow(count, 0.3333)), 5);
    for (int i = 0; i < partners; ++i) {
        MXMLElement partner = TakeAtRandom(presets);
        bred.contents.RandomCrossover(partner);
    }
    // Whatever the parents were, this is no active preset.
    bred.contents.GetOrAddSubItem("ActivePreset").SetAttribute("Edit", "1");
    // Multiplied in 64 bits and then capped, since 50000 presets squared would overflow an int.
    bred.variety
        = source.isMulti ? static_cast<int>(std::min<std::int64_t>(std::int64_t{ count } * count, INT_MAX)) : count;
    return bred;
}
