#pragma once

#include <algorithm>
#include <cmath>

// How one channel of a meter follows its peaks: a level that falls, and a marker that stays for a while.
struct MMeterBallistics {
    static constexpr double fallTime = 0.6; // seconds in which the level falls to 1 / e
    static constexpr double holdTime = 2;

    // Takes the peak of the last `seconds` of audio.
    void Feed(double peak, double seconds)
    {
        level = std::max(peak, level * std::exp(-seconds / fallTime));
        if (level < 1e-7) // below any scale: the meter comes to rest, and is no longer painted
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
