#pragma once

#include <vector>

// The sound of a file, with what is known of how it was stored.
struct MAudioFileInfo {
    static constexpr int maximalChannelCount = 8;

    int GetChannelCount() const { return static_cast<int>(channels.size()); }
    int GetFrameCount() const { return channels.empty() ? 0 : static_cast<int>(channels[0].size()); }

    std::vector<std::vector<float>> channels; // of equal length; full scale is -1 to 1
    double sampleRate = 44100;
    int bitsPerSample = 16;
    bool isFloat = false;
    float peak = 0; // only CVF files tell it
};
