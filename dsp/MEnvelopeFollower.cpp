#include "dsp/MEnvelopeFollower.h"
#include "platform/signal/Vector.h"
#include <algorithm>
#include <cmath>

namespace {

// The release is adapted once in so many samples.
constexpr int GroupSize = 16;

// How much is left of a distance after one sample, when a time constant is `samples` long.
double ComputeCoefficient(double samples)
{
    return samples > 0 ? std::exp(-1 / samples) : 0;
}

} // namespace

void MEnvelopeFollower::SetSettings(const Settings& settings)
{
    attackCoefficient = ComputeCoefficient(settings.attack * settings.sampleRate);
    quietRelease = settings.release * settings.sampleRate;
    loudRelease = settings.isReleaseAdaptive ? std::max(settings.attack, 0.001) * settings.sampleRate : quietRelease;
}

double MEnvelopeFollower::ComputeReleaseCoefficient(double level) const
{
    return ComputeCoefficient(quietRelease + (loudRelease - quietRelease) * std::min(level, 1.0));
}

void MEnvelopeFollower::Process(Channel& channel, float* block, int count) const
{
    // Levels stay above 0, where they have a logarithm.
    constexpr float silence = 1e-15f;
    VectorSquareRoot(block, block, count);
    VectorAdd(block, count, silence);
    channel.level += silence;

    while (count > 0) {
        if (channel.samplesToUpdate == 0) {
            channel.releaseCoefficient = ComputeReleaseCoefficient(channel.level);
            channel.samplesToUpdate = GroupSize;
        }
        const int group = std::min(count, channel.samplesToUpdate);
        FollowGroup(channel, block, group);
        channel.samplesToUpdate -= group;
        block += group;
        count -= group;
    }
}

// The fall is computed on logarithms, so that many values share the costly functions: they are needed only where the
// level turns.
void MEnvelopeFollower::FollowGroup(Channel& channel, float* block, int count) const
{
    float logarithms[GroupSize];
    VectorLogarithm(logarithms, block, count);
    double level = channel.level;
    for (int i = 0; i < count;) {
        if (block[i] > level) {
            for (; i < count && block[i] > level; ++i) {
                level = block[i] + (level - block[i]) * attackCoefficient;
                block[i] = static_cast<float>(level);
            }
            continue;
        }
        const int start = i;
        double logarithm = std::log(level);
        do {
            logarithm = logarithms[i] + (logarithm - logarithms[i]) * channel.releaseCoefficient;
            block[i] = static_cast<float>(logarithm);
            ++i;
        } while (i < count && !(logarithms[i] > logarithm));
        level = std::exp(logarithm);
        VectorExponential(block + start, block + start, i - start);
    }
    channel.level = level;
}
