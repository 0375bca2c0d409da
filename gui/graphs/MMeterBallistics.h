#pragma once

#include <algorithm>
#include <cmath>

// How one channel of a meter follows its peaks: a level that falls, and a marker that stays for a while.
struct MMeterBallistics {
    static constexpr double fallTime = 0.6; // seconds in which the level falls to 1 / e
    static constexpr double holdTime = 2;
    // Below any scale. What follows a level, as an envelope does, never reaches 0 itself.
    static constexpr double silence = 1e-7;

    // Takes the peak of the last `seconds` of audio.
    void Feed(double peak, double seconds)
    {
        if (peak < silence)
            peak = 0;
        level = std::max(peak, level * std::exp(-seconds / fallTime));
        if (level < silence) // the meter comes to rest, and is no longer painted
            level = 0;
        highest = std::max(highest, peak);
        heldFor += seconds;
        if (peak > held || heldFor >= holdTime) {
            held = peak;
            heldFor = 0;
        }
    }

    double level = 0;
    double held = 0;
    double heldFor = 0;
    double highest = 0; // since the user last reset it
};
