#include "dsp/follower/MLevelFollower.h"

#include "dsp/follower/DecayFactor.h"
#include "platform/signal/MFlushDenormals.h"
#include "platform/signal/Vector.h"

#include <algorithm>

void MLevelFollower::SetSettings(const Settings& settings)
{
    detector.SetSettings(settings.detector, settings.sampleRate);
    attack.SetSettings(settings.attack);
    release.SetSettings(settings.release);
    attackFactor = DecayFactor(settings.attack.time * settings.sampleRate);
    adaptation = settings.adaptation;
    threshold = std::clamp(settings.threshold, 0.0, 0.999);
    quickTime = std::max(settings.attack.time, 0.001) * settings.sampleRate;
    releaseTime = settings.release.time * settings.sampleRate;
    samplesToUpdate = 0;
}

void MLevelFollower::Reset()
{
    detector.Reset();
    level = MEnvelopeFollower::silence;
    samplesToUpdate = 0;
}

double MLevelFollower::ComputeReleaseTime() const
{
    switch (adaptation) {
    case Adaptation::QuickWhenLoud:
        return std::lerp(releaseTime, quickTime, std::min(level / (1 - threshold), 1.0));
    case Adaptation::SlowWhenLoud:
        return std::lerp(quickTime, releaseTime, std::sqrt(std::max(level - threshold, 0.0) / (1 - threshold)));
    case Adaptation::None:
        break;
    }
    return releaseTime;
}

float MLevelFollower::ProcessBlock(float* block, int count)
{
    constexpr int samplesPerAdaptation = 16;
    const MFlushDenormals flush;
    detector.Process(block, count);
    VectorSquareRoot(block, block, count);
    for (int i = 0; i < count; ++i, --samplesToUpdate) {
        if (samplesToUpdate == 0) {
            releaseFactor = DecayFactor(ComputeReleaseTime());
            samplesToUpdate = samplesPerAdaptation;
        }
        const double target = block[i] + MEnvelopeFollower::silence;
        level = target > level ? attack.Move(level, target, attackFactor) : release.Move(level, target, releaseFactor);
        // A straight step from a loud level all the way down is rounded to 0, which has no logarithm.
        level = std::max(level, MEnvelopeFollower::silence);
        block[i] = static_cast<float>(level);
    }
    return VectorMaximum(block, count);
}
