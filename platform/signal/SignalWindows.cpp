#include "platform/signal/SignalWindows.h"
#include <algorithm>
#include <cmath>
#include <numbers>

template <typename Shape>
static void ApplyWindow(float* buffer, int count, Shape shape)
{
    if (count < 3)
        return;
    // Both halves get the very same values.
    for (int first = 0, last = count - 1; first <= last; ++first, --last) {
        const auto value = static_cast<float>(shape(static_cast<double>(first) / (count - 1)));
        buffer[first] *= value;
        if (first != last)
            buffer[last] *= value;
    }
}

void ApplyHannWindow(float* buffer, int count)
{
    ApplyWindow(buffer, count, [](double x) { return 0.5 - 0.5 * std::cos(2 * std::numbers::pi * x); });
}

void ApplyBlackmanWindow(float* buffer, int count)
{
    ApplyWindow(buffer, count, [](double x) {
        const double angle = 2 * std::numbers::pi * x;
        return std::max(0.0, 0.42 - 0.5 * std::cos(angle) + 0.08 * std::cos(2 * angle));
    });
}

void ApplyBartlettWindow(float* buffer, int count)
{
    ApplyWindow(buffer, count, [](double x) { return 2 * x; });
}
