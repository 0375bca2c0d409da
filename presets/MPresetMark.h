#pragma once

#include "core/MShared.h"
#include "presets/MPresetFolder.h"

#include <cstdint>

class MXMLDocument;

// Tells one preset of a library from all others, whatever happens to those. Projects hold it.
struct MPresetMark {
    static constexpr int none = -1;

    int position = none; // where the preset was in the library when it was marked
    std::uint32_t checksum = 0; // of its name and contents; 0 in documents of earlier versions, which knew no more than
                                // the position

    static MPresetMark Of(const MPreset& preset);

    // Nothing when the preset has gone or was replaced. Of several equal ones, only the one at the old position counts.
    std::optional<MPreset> FindIn(const MPresetFolder& root) const;

    // A document without a mark leaves it as it is.
    static void Store(const MXMLDocument& document, MShared<MPresetMark>& mark);
    static void RemoveFrom(MXMLElement& document);
};
