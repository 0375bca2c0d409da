#pragma once

#include <vector>

// Work memory for a number of channels. It grows to the longest block it has seen and stays there.
class MSampleBuffers {
public:
    // Allocates only when more is needed than ever before; the contents are lost then. If the allocation fails, nothing
    // changes.
    void Ensure(int channels, int length);
    float* operator[](int channel) { return samples.data() + static_cast<std::size_t>(channel) * length; }

private:
    std::vector<float> samples;
    int channels = 0;
    int length = 0;
};
