#pragma once

#include "core/MObject.h"

#include <span>

// Keeps a statistic of each bin over the frames that it is given. Bins are logarithmic magnitudes.
class MBlockProcessor : public MObject {
public:
    virtual void Reset() = 0;
    // Adds a frame with the weight frameCount: it also stands for frames that were skipped for lack of time.
    virtual void Add(std::span<const float> bins, int frameCount) = 0;
    virtual void Get(std::span<float> bins) const = 0;
};
