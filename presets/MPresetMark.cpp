/*
 * Marks a preset by its position and a checksum of its fingerprint, finds it again in a later
 * library, and stores the mark in documents. The checksum decides what matches; the position only
 * chooses among equal presets.
 */
#include "presets/MPresetMark.h"

#include "io/xml/MXMLDocument.h"
#include "presets/PresetTree.h"

#include <algorithm>
#include <climits>

namespace {

constexpr const char* positionName = "CurrentPresetIndex";
constexpr const char* checksumName = "CurrentPresetChecksum";

// FNV-1a.
std::uint32_t ComputeChecksum(const MXMLElement& preset)
{
    std::uint32_t sum = 2166136261;
    // Takes whole 16-bit units, not single bytes. Stored marks depend on this and on the
    // fingerprint: a change to either would keep them from matching.
    for (const char16_t unit : PresetTree::GetFingerprint(preset))
        sum = (sum ^ unit) * 16777619;
    // 0 is reserved for marks without a checksum, so a sum of 0 becomes 1.
    return std::max<std::uint32_t>(sum, 1);
}

} // namespace

MPresetMark MPresetMark::Of(const MPreset& preset)
{
    return { preset.GetPosition(), ComputeChecksum(preset.GetElement()) };
}

std::optional<MPreset> MPresetMark::FindIn(const MPresetFolder& root) const
{
    if (checksum == 0)
        return std::nullopt;
    const PresetTree::Elements presets = PresetTree::CollectPresetNodes(root.GetElement());
    const auto isMarked = [&](const MXMLElement* preset) { return ComputeChecksum(*preset) == checksum; };
    if (position >= 0 && position < std::ssize(presets) && isMarked(presets[position]))
        return MPreset(root.Share(*presets[position]));

    // With the old position ruled out, the match must be the only one: equal presets at 5 and 7
    // give nothing.
    const auto found = std::ranges::find_if(presets, isMarked);
    if (found == presets.end() || std::any_of(found + 1, presets.end(), isMarked))
        return std::nullopt;
    return MPreset(root.Share(**found));
}

void MPresetMark::Store(const MXMLDocument& document, MShared<MPresetMark>& mark)
{
    const MPresetMark present = mark;
    std::int64_t position = present.position;
    std::uint32_t checksum = present.checksum;
    if (document.IsLoading() && !document.GetElement().HasAttribute(positionName))
        return;
    document.Store(positionName, position);
    document.Store(checksumName, checksum);
    // The document holds 64 bits, so the position is brought into the range of int: -7 becomes -1,
    // which is none.
    if (document.IsLoading())
        mark = { static_cast<int>(std::clamp<std::int64_t>(position, none, INT_MAX)), checksum };
}

void MPresetMark::RemoveFrom(MXMLElement& document)
{
    document.RemoveAttribute(positionName);
    document.RemoveAttribute(checksumName);
}
