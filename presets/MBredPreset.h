#pragma once

#include "presets/MPresetFolder.h"

// Random settings that are likely to be of use, because each of them comes from one of the user's presets.
//
// The parents are drawn from a folder "Randomizer" or "Randomizer Multi" at the top of the library, or from all of it
// when there is neither. The second folder is for presets that are meant to be mixed in large numbers.
struct MBredPreset {
    // Gives nothing when there are fewer than two presets to draw from. Raises when one that is drawn is damaged.
    static std::optional<MBredPreset> Breed(const MPresetFolder& library);

    MXMLElement contents;
    int variety = 0; // how many presets there were to draw from; the square of it for "Randomizer Multi"
};
