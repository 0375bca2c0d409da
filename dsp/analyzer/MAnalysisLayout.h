#pragma once

struct MAnalyzerSettings;

// How sound is cut into frames. Level 0 has the sound itself; with super-resolution, each further level has it at half
// the rate of the one before, and so with twice the detail.
struct MAnalysisLayout {
    static constexpr int maximalLevels = 5;

    MAnalysisLayout() = default; // an empty layout, without levels
    MAnalysisLayout(const MAnalyzerSettings& settings, double inputRate);

    double GetRate(int level = 0) const { return inputRate / (decimation << level); }
    double GetFramesPerSecond(int level) const { return GetRate(level) / hop; }
    double GetHighestFrequency() const; // of the display points
    int GetBinCount() const { return frameSize / 2; }

    bool operator==(const MAnalysisLayout&) const = default;

    double inputRate = 0;
    int decimation = 1; // very high rates are lowered by this factor first
    int frameSize = 0;
    int hop = 0; // samples from one frame to the next
    int levelCount = 0;
};
