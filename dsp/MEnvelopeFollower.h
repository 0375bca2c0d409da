#pragma once

// Follows the level of a signal: quickly up, slowly down. It rises towards a new level in a straight proportion and
// falls by equal decibels, as ears expect.
class MEnvelopeFollower {
public:
    // Levels stay above 0, where they have a logarithm.
    static constexpr double silence = 1e-15;

    struct Settings {
        double sampleRate;
        double attack = 0.001; // seconds
        double release = 0.01; // seconds
        // Loud sound is released as quickly as it was caught, soft sound in the release time.
        bool isReleaseAdaptive = false;
    };
    void SetSettings(const Settings& settings);

    // What a channel's sound leaves behind. A new one starts from silence.
    // No two doubles are neighbours: compilers would keep them in one register, where each waits for the other.
    struct Channel {
        double level = silence;
        bool isFalling = false;
        double logarithm = -34.538776394910684; // of the level
        int samplesToUpdate = 0;
        double releaseRate = 0;
    };

    // Replaces a block of powers (squared samples) by levels.
    void Process(Channel& channel, float* block, int count) const;

private:
    double ComputeReleaseRate(double level) const;
    void Follow(Channel& channel, float* block, const float* logarithms, int count) const;

    // How much of the distance to a new level is covered with each sample.
    double attackRate = 1;
    double releaseRate = 1;
    bool isReleaseAdaptive = false;
    // In samples, for silence and for full level.
    double quietRelease = 0;
    double loudRelease = 0;
};
