#pragma once

// An envelope follower with separate attack and release. The attack smooths the linear level; the release smooths its
// logarithm, so that the level falls evenly in decibels.
class MEnvelopeFollower {
public:
    // The lowest level. It is above 0 so that every level has a logarithm.
    static constexpr double silence = 1e-15;

    struct Settings {
        double sampleRate;
        double attack = 0.001; // seconds
        double release = 0.01; // seconds
        // Adaptive release: the release time moves from `release` at silence to the attack time at full level.
        bool isReleaseAdaptive = false;
    };
    void SetSettings(const Settings& settings);

    // The state of one channel, starting from silence. The doubles are kept apart on purpose: compilers would pack
    // neighbours into one SIMD register, where each has to wait for the other.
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

    // One-pole coefficients: the fraction of the distance to a new level that is covered with each sample.
    double attackRate = 1;
    double releaseRate = 1;
    bool isReleaseAdaptive = false;
    // The adaptive release times, in samples, at silence and at full level.
    double quietRelease = 0;
    double loudRelease = 0;
};
