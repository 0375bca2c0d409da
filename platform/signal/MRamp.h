#pragma once

// A number that moves evenly from sample to sample.
struct MRamp {
    float start = 0;
    float step = 0;

    float At(int sample) const { return start + static_cast<float>(sample) * step; }
    // For a ramp of shares from 0 to 1: the number that is so far on its way from one value to another.
    MRamp Between(float from, float to) const { return { from + (to - from) * start, (to - from) * step }; }
};
