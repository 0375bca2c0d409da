#pragma once

// A linear ramp over the samples of a block.
struct MRamp {
    float start = 0;
    float step = 0;

    float At(int sample) const { return start + static_cast<float>(sample) * step; }
    // Maps this ramp, whose values lie between 0 and 1, onto the range between `from` and `to`.
    MRamp Between(float from, float to) const { return { from + (to - from) * start, (to - from) * step }; }
};
