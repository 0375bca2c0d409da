#pragma once

#include <vector>

// Work memory for a number of channels. It grows to the longest block it has seen and stays there.
class MSampleBuffers {
public:
    // Takes memory only for more than ever before; the contents are lost then. Without that memory, it stays as it was.
    void Ensure(int channels, int length);
    float* operator[](int channel) { return samples.data() + static_cast<std::size_t>(channel) * length; }

private:
    std::vector<float> samples;
    int channels = 0;
    int length = 0;
};
