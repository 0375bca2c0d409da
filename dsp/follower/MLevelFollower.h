#pragma once

#include "dsp/MEnvelopeFollower.h"
#include "dsp/follower/MFollowerStep.h"
#include "dsp/follower/MPowerDetector.h"

// Follows the level of one channel, with every option and sample by sample. MEnvelopeFollower is the fast form of the
// one case that the bands use: no detector, no shapes, a straight attack and a logarithmic release.
class MLevelFollower {
public:
    // How the release time adapts to the level: it moves between the set release time and a quick time, which is the
    // attack time but at least a millisecond.
    enum class Adaptation {
        None,
        QuickWhenLoud, // from the release time in silence to the quick time from the level 1 - threshold on
        SlowWhenLoud, // quick up to the threshold, then rising as a square root to the release time at level 1
    };

    struct Settings {
        double sampleRate;
        MPowerDetector::Settings detector = {};
        MFollowerStep::Settings attack = { .time = 0.001, .isLogarithmic = false };
        MFollowerStep::Settings release = { .time = 0.01, .isLogarithmic = true };
        Adaptation adaptation = Adaptation::None;
        double threshold = 0.3; // from 0 to below 1
    };
    void SetSettings(const Settings& settings); // may allocate
    void Reset(); // starts from silence again

    // Replaces a block of powers (squared samples) by levels. Returns the highest of them, or 0 without any.
    float ProcessBlock(float* block, int count);

private:
    double ComputeReleaseTime() const;

    MPowerDetector detector;
    MFollowerStep attack, release;
    double attackFactor = 0, releaseFactor = 0;
    Adaptation adaptation = Adaptation::None;
    double threshold = 0;
    double quickTime = 0, releaseTime = 0; // in samples

    double level = MEnvelopeFollower::silence;
    int samplesToUpdate = 0;
};
