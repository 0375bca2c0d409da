#pragma once

#include "gui/graphs/MAxisRenderer.h"

// The usual scales. They differ only in their labels, so each can be kept as a plain MAxisRenderer.

// "silence", then every 6 dB up to the maximum, placed by the square root of the amplitude.
struct MAxisRendererVolumedB : MAxisRenderer {
    explicit MAxisRendererVolumedB(int maximalDecibels = 0);
};

// Whole decibels at even distances; 0 dB is among them when it is in the range.
struct MAxisRendererVolumedBValues : MAxisRenderer {
    enum class Unit { Hidden, Shown };
    MAxisRendererVolumedBValues(MGraphRange decibels, int step, Unit unit = Unit::Shown);
};

// "20", "50", "100" up to "20k", as far as they are in the range.
struct MAxisRendererFrequencyLog : MAxisRenderer {
    explicit MAxisRendererFrequencyLog(MGraphRange logFrequencies = audibleLogFrequencies);
};

struct MAxisRendererIntegers : MAxisRenderer {
    MAxisRendererIntegers(int minimum, int maximum, int step = 1, const MString& unit = {});
};

struct MAxisRendererPercents : MAxisRendererIntegers {
    MAxisRendererPercents(int minimum, int maximum, int step)
        : MAxisRendererIntegers(minimum, maximum, step, "%")
    {
    }
};
