#pragma once

#include "core/MObject.h"

#include <span>

// Keeps a statistic of each bin over the frames that it is given. Bins are logarithmic magnitudes.
class MBlockProcessor : public MObject {
public:
    virtual void Reset() = 0;
    // The frame counts so many times: it also stands for those that there was no time for.
    virtual void Add(std::span<const float> bins, int frameCount) = 0;
    virtual void Get(std::span<float> bins) const = 0;
};
