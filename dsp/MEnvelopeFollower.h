#pragma once

// Follows the level of a signal: quickly up, slowly down. It rises towards a new level in a straight proportion and
// falls by equal decibels, as ears expect.
class MEnvelopeFollower {
public:
    struct Settings {
        double sampleRate;
        double attack = 0.001; // seconds
        double release = 0.01; // seconds
        // Loud sound is released as quickly as it was caught, soft sound in the release time.
        bool isReleaseAdaptive = false;
    };
    void SetSettings(const Settings& settings);

    // What a channel's sound leaves behind. A new one starts from silence.
    struct Channel {
        double level = 0;
        double logarithm = 0; // of the level, while it falls
        bool isFalling = false;
        double releaseRate = 0;
        int samplesToUpdate = 0;
    };

    // Replaces a block of powers (squared samples) by levels.
    void Process(Channel& channel, float* block, int count) const;

private:
    double ComputeReleaseRate(double level) const;
    void FollowGroup(Channel& channel, float* block, int count) const;

    // How much of the distance to a new level is covered with each sample.
    double attackRate = 1;
    double releaseRate = 1;
    bool isReleaseAdaptive = false;
    // In samples, for silence and for full level.
    double quietRelease = 0;
    double loudRelease = 0;
};
