#include "dsp/MEnvelopeFollower.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace {

// The release rate is recomputed once per group of this many samples.
constexpr int groupSize = 16;

// The one-pole coefficient for a time constant in samples.
double ComputeRate(double samples)
{
    return samples > 0 ? 1 - std::exp(-1 / samples) : 1;
}

// Approximations of log and exp, accurate to 1e-8. The library's would cost more than the rest of the follower.

inline double Logarithm(double x)
{
    // x = 2^exponent m, with m from sqrt(1/2) to sqrt(2).
    constexpr auto sqrtHalf = std::bit_cast<std::int64_t>(std::numbers::sqrt2 / 2);
    const std::int64_t bits = std::bit_cast<std::int64_t>(x), exponent = (bits - sqrtHalf) >> 52;
    const auto m = std::bit_cast<double>(bits - (exponent << 52));
    const double z = (m - 1) / (m + 1), z2 = z * z, z4 = z2 * z2;
    return static_cast<double>(exponent) * std::numbers::ln2
        + z * ((2 + z2 * (2 / 3.0)) + z4 * ((2 / 5.0 + z2 * (2 / 7.0)) + z4 * (2 / 9.0)));
}

// A fast exp for x up to 0.
inline double Exponential(double x)
{
    // The series is too inaccurate below -0.2, which only a release time of a few samples reaches.
    if (x < -0.2) [[unlikely]]
        return std::exp(x);
    const double x2 = x * x;
    return (1 + x) + x2 * ((1 / 2.0 + x * (1 / 6.0)) + x2 * ((1 / 24.0 + x * (1 / 120.0)) + x2 * (1 / 720.0)));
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
    // Approximates ComputeRate to a millionth from 8 samples on, and is many times faster.
    const double samples = quietRelease + (loudRelease - quietRelease) * std::min(level, 1.0);
    return samples / (samples * (samples + 0.5) + 1 / 12.0);
}

void MEnvelopeFollower::Process(Channel& channel, float* block, int count) const
{
    constexpr int longestPiece = 256;
    float logarithms[longestPiece];
    for (int done = 0; done < count; done += longestPiece) {
        const int piece = std::min(count - done, longestPiece);
        VectorSquareRoot(block + done, block + done, piece);
        VectorAdd(block + done, piece, static_cast<float>(silence));
        VectorLogarithm(logarithms, block + done, piece);
        Follow(channel, block + done, logarithms, piece);
    }
}

// With noise, the switches between attack and release are unpredictable branches, and they are what costs time. The
// attack compares levels and the release logarithms; each also updates the other's variable, so that a switch has no
// result to wait for.
void MEnvelopeFollower::Follow(Channel& channel, float* block, const float* logarithms, int count) const
{
    auto [level, isFalling, logarithm, samplesToUpdate, rate] = channel;
    const double attack = attackRate, attackRest = 1 - attack;
    for (int i = 0; i < count;) {
        if (samplesToUpdate == 0) {
            rate = ComputeReleaseRate(level);
            samplesToUpdate = groupSize;
        }
        const int end = std::min(count, i + samplesToUpdate);
        samplesToUpdate -= end - i;
        const double rest = 1 - rate;
        while (i < end) {
            if (!isFalling) {
                for (; i < end && block[i] > level; ++i) {
                    level = level * attackRest + block[i] * attack;
                    logarithm = Logarithm(level);
                    block[i] = static_cast<float>(level);
                }
                if (i == end)
                    break;
            }
            // Rounding may make the two comparisons disagree: this sample falls in any case.
            bool mustFall = !isFalling;
            for (; i < end && (mustFall || !(logarithms[i] > logarithm)); ++i) {
                mustFall = false;
                level *= Exponential((logarithms[i] - logarithm) * rate);
                logarithm = logarithm * rest + logarithms[i] * rate;
                block[i] = static_cast<float>(level);
            }
            isFalling = i == end;
        }
    }
    channel = { level, isFalling, logarithm, samplesToUpdate, rate };
}
