#include "dsp/follower/MPowerDetector.h"

#include "dsp/follower/DecayFactor.h"

#include <algorithm>

void MPowerDetector::SetSettings(const Settings& settings, double sampleRate)
{
    constexpr double longestWindow = 1 << 24;
    const double window = settings.window * sampleRate;
    const bool hasRing = settings.isRectangular && window > 0;
    const int length = hasRing ? static_cast<int>(std::lround(std::clamp(window, 1.0, longestWindow))) : 0;
    if (length != windowLength)
        mean.SetLength(length);
    windowLength = length;
    smoothing = hasRing ? 0 : DecayFactor(window);
    decay = DecayFactor(settings.decay * sampleRate);
}

void MPowerDetector::Reset()
{
    mean.SetLength(windowLength);
    detected = 0;
}

void MPowerDetector::Process(float* powers, int count)
{
    for (int i = 0; i < count; ++i) {
        if (!std::isfinite(powers[i]))
            powers[i] = 0;
        if (windowLength > 0)
            mean.Process(powers + i, 1);
        const double power = windowLength > 0 ? mean.GetMean() : detected * smoothing + powers[i] * (1 - smoothing);
        detected = std::max(power, detected * decay);
        powers[i] = static_cast<float>(detected);
    }
}
