#pragma once

#include "core/MObject.h"
#include "dsp/analyzer/MSpectrum.h"

#include <algorithm>
#include <span>

// Keeps a statistic of each bin over the frames that it is given. Bins are logarithmic magnitudes.
class MBlockProcessor : public MObject {
public:
    virtual void Reset() = 0;
    // Adds a frame with the weight frameCount: it also stands for frames that were skipped for lack of time.
    virtual void Add(std::span<const float> bins, int frameCount) = 0;
    virtual void Get(std::span<float> bins) const = 0;

protected:
    // Whether a frame is digital silence. Averages leave it out: at -200 dB it would hide the sounds around it.
    static bool IsSilent(std::span<const float> bins)
    {
        return std::ranges::all_of(bins, [](float level) { return level < logFloor + 0.01f; });
    }
};
