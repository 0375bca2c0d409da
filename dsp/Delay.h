#pragma once

#include <vector>

namespace MAudioFilters {

// Holds sound back for a number of samples. Nothing but SetDelay and Clear takes memory or time beyond the block's.
class Delay {
public:
    int GetDelay() const { return static_cast<int>(samples.size()); }
    // What is on its way is stretched or compressed to the new length, so that nothing clicks.
    void SetDelay(int count);
    // Silence is on its way.
    void Clear();

    // `out` may be `in`. Without a delay the block is copied.
    void Process(const float* in, float* out, int count);
    // The same when nobody wants to hear it now.
    void Skip(const float* in, int count);

private:
    std::vector<float> samples; // a ring
    int oldest = 0;
};

} // namespace MAudioFilters
