#include "dsp/MEnvelopeFollower.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>

namespace {

// The release is adapted once in so many samples.
constexpr int groupSize = 16;

// For a time constant of so many samples.
double ComputeRate(double samples)
{
    return samples > 0 ? 1 - std::exp(-1 / samples) : 1;
}

} // namespace

void MEnvelopeFollower::SetSettings(const Settings& settings)
{
    attackRate = ComputeRate(settings.attack * settings.sampleRate);
    releaseRate = ComputeRate(settings.release * settings.sampleRate);
    isReleaseAdaptive = settings.isReleaseAdaptive;
    quietRelease = settings.release * settings.sampleRate;
    loudRelease = std::max(settings.attack, 0.001) * settings.sampleRate;
}

double MEnvelopeFollower::ComputeReleaseRate(double level) const
{
    if (!isReleaseAdaptive)
        return releaseRate;
    // As ComputeRate within a millionth from 8 samples on, and many times faster.
    const double x = 1 / (quietRelease + (loudRelease - quietRelease) * std::min(level, 1.0));
    return x / (1 + x / 2 + x * x / 12);
}

void MEnvelopeFollower::Process(Channel& channel, float* block, int count) const
{
    // Levels stay above 0, where they have a logarithm.
    constexpr float silence = 1e-15f;
    VectorSquareRoot(block, block, count);
    VectorAdd(block, count, silence);

    while (count > 0) {
        if (channel.samplesToUpdate == 0) {
            channel.releaseRate = ComputeReleaseRate(channel.level);
            channel.samplesToUpdate = groupSize;
        }
        const int group = std::min(count, channel.samplesToUpdate);
        FollowGroup(channel, block, group);
        channel.samplesToUpdate -= group;
        block += group;
        count -= group;
    }
}

// The fall is computed on logarithms, so that many values share the costly functions.
void MEnvelopeFollower::FollowGroup(Channel& channel, float* block, int count) const
{
    float logarithms[groupSize];
    VectorLogarithm(logarithms, block, count);
    auto [level, logarithm, isFalling, rate, samplesToUpdate] = channel;
    for (int i = 0; i < count;) {
        const bool wasFalling = isFalling;
        isFalling = wasFalling ? !(logarithms[i] > logarithm) : !(block[i] > level);
        if (!isFalling) {
            do {
                level += (block[i] - level) * attackRate;
                block[i] = static_cast<float>(level);
                ++i;
            } while (i < count && block[i] > level);
            continue;
        }
        if (!wasFalling) {
            auto turn = static_cast<float>(level);
            VectorLogarithm(&turn, &turn, 1);
            logarithm = turn;
        }
        const int start = i;
        do {
            logarithm += (logarithms[i] - logarithm) * rate;
            block[i] = static_cast<float>(logarithm);
            ++i;
        } while (i < count && !(logarithms[i] > logarithm));
        VectorExponential(block + start, block + start, i - start);
        level = block[i - 1];
    }
    channel.level = level;
    channel.logarithm = logarithm;
    channel.isFalling = isFalling;
}
