#pragma once

#include <vector>

namespace MAudioFilters {

// A delay line of a whole number of samples. Only SetDelay allocates; only it and Clear touch the whole line.
class Delay {
public:
    int GetDelay() const { return static_cast<int>(samples.size()); }
    // Resamples the line's contents to the new length, so that nothing clicks.
    void SetDelay(int count);
    // Fills the line with silence.
    void Clear();

    // `out` may be `in`. Without a delay the block is copied.
    void Process(const float* in, float* out, int count);
    // Feeds the line like Process, but produces no output.
    void Skip(const float* in, int count);

private:
    std::vector<float> samples; // a ring buffer
    int oldest = 0;
};

} // namespace MAudioFilters
