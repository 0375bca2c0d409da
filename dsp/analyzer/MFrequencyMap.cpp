#include "dsp/analyzer/MFrequencyMap.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// The logarithmic magnitude between two bins: a piece of a parabola.
struct Course {
    float GetLevel(float position) const
    {
        const float offset = position - origin;
        return std::min(highest, level + offset * (slope + offset * bend));
    }

    float origin, level, slope, bend, highest;
};

// Beside a peak, the course lies on the parabola through the highest bin and its two neighbours, so that a tone stands
// at its own frequency and not at that of the nearest bin. Elsewhere it is a line.
Course FindCourse(std::span<const float> bins, int below)
{
    // A tone is at most 4 dB higher than the highest bin beside it, with the rectangular window.
    constexpr float highestTip = 0.46f;
    const auto last = static_cast<int>(bins.size()) - 1;
    const int above = std::min(below + 1, last);
    for (const int top : { below, above }) {
        if (top == 0 || top == last || bins[top] <= bins[top - 1] || bins[top] < bins[top + 1])
            continue;
        const float before = bins[top - 1] - bins[top], after = bins[top + 1] - bins[top];
        return { static_cast<float>(top), bins[top], (after - before) / 2, (after + before) / 2,
            bins[top] + highestTip };
    }
    return { static_cast<float>(below), bins[below], bins[above] - bins[below], 0, std::max(bins[below], bins[above]) };
}

} // namespace

MFrequencyMap::MFrequencyMap(int frameSize, double sampleRate, double lowest, double highest, int pointCount)
    : centers(pointCount)
    , positions(pointCount)
{
    for (int i = 0; i < pointCount; ++i) {
        centers[i] = static_cast<float>(lowest * std::pow(highest / lowest, (i + 0.5) / pointCount));
        positions[i] = static_cast<float>(std::min<double>(centers[i], sampleRate / 2 - 1) * frameSize / sampleRate);
    }
}

void MFrequencyMap::Apply(std::span<const float> bins, float* points) const
{
    const auto count = static_cast<int>(positions.size());
    auto nextBin = static_cast<std::size_t>(std::ceil(positions.front()));
    Course course = {};
    for (int i = 0, below = -1; i < count; ++i) {
        if (const auto bin = static_cast<int>(positions[i]); std::exchange(below, bin) != bin)
            course = FindCourse(bins, bin);
        points[i] = course.GetLevel(positions[i]);
        const float end = (positions[i] + positions[std::min(i + 1, count - 1)]) / 2;
        for (; nextBin < bins.size() && static_cast<float>(nextBin) <= end; ++nextBin)
            points[i] = std::max(points[i], bins[nextBin]);
    }
}
