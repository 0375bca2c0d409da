/*
 * Fills in the labels of the usual scales. Each constructor turns its values into positions along
 * the axis and adds them in ascending order, on which MAxisRenderer::Arrange relies. All but the
 * first scale also set labelNear, whose closures capture by value and so outlive the constructor
 * and work in copies.
 */
#include "gui/graphs/AxisRenderers.h"

#include "core/Decibels.h"
#include "core/DecimalRounding.h"
#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"

static MString FormatPlain(double number)
{
    return Format("{0.10}", RoundToDecimals(number, 6) + 0.0); // "0", not "-0"
}

MAxisRendererVolumedB::MAxisRendererVolumedB(int maximalDecibels)
{
    hasGrid = true;
    labels.push_back({ "silence", 0 });
    // Levels are taken relative to the maximum, which puts the maximum itself at position 1. It
    // gets a label only if it is a multiple of 6: with a maximum of 3 the last label is "0 dB".
    for (int level = -120; level <= maximalDecibels; level += 6)
        labels.push_back({ Format("{0} dB", level), std::sqrt(ToAmplitude(level - maximalDecibels)) });
}

MAxisRendererVolumedBValues::MAxisRendererVolumedBValues(MGraphRange decibels, int step, Unit unit)
{
    // Without the unit, since a column that fits "-24 dB" is too narrow for "-22.5 dB".
    labelNear = [=](double position) { return Label{ FormatPlain(decibels.At(position)), position }; };
    // A step of 0 or less would keep the loop below from ending.
    step = std::max(step, 1);
    int first = static_cast<int>(RoundHalfUp(decibels.min));
    // When the range crosses zero, the first level moves up to a multiple of the step so that the
    // loop meets 0: -50 with a step of 12 becomes -48.
    const int last = static_cast<int>(RoundHalfUp(decibels.max));
    if (first < 0 && last >= 0)
        first = first / step * step;
    // The level at the rounded upper end gets position 1 exactly, since Arrange recognises an end
    // label by that value.
    for (int level = first; level <= last; level += step)
        labels.push_back({ unit == Unit::Shown ? Format("{0} dB", level) : MString::FromInt64(level),
            level == last ? 1 : decibels.FractionOf(level) });
}

MAxisRendererFrequencyLog::MAxisRendererFrequencyLog(MGraphRange logFrequencies)
{
    struct Anchor {
        int hertz;
        const char* text;
        int minorStep;
        int minorCount;
    };
    // The minor steps give the grid lines up to the next label: 20 is followed by 30 and 40, and
    // 50 by 60, 70, 80 and 90.
    static constexpr Anchor anchors[] = { { 20, "20", 10, 2 }, { 50, "50", 10, 4 }, { 100, "100", 0, 0 },
        { 200, "200", 100, 2 }, { 500, "500", 100, 4 }, { 1000, "1k", 0, 0 }, { 2000, "2k", 1000, 2 },
        { 5000, "5k", 1000, 4 }, { 10000, "10k", 0, 0 }, { 20000, "20k", 0, 0 } };

    // The ends have to be met exactly, whichever library has taken the logarithms.
    const auto toPosition = [=](double hertz) {
        const double position = logFrequencies.FractionOf(std::log10(hertz));
        return std::abs(position - RoundHalfUp(position)) < 1e-12 ? RoundHalfUp(position) : position;
    };
    hasGrid = true;
    labelNear = [=](double position) {
        // The label sits at the rounded frequency, not at the position asked for: 1234 Hz becomes
        // "1.2k" and is placed at 1200 Hz.
        const double hertz = RoundToDigits(std::pow(10, logFrequencies.At(position)), 2);
        return Label{ hertz < 1000 ? FormatPlain(hertz) : FormatPlain(hertz / 1000) + "k", toPosition(hertz) };
    };
    for (const Anchor& anchor : anchors) {
        Label label{ anchor.text, toPosition(anchor.hertz) };
        for (int i = 1; i <= anchor.minorCount; ++i)
            label.minorPositions.push_back(toPosition(anchor.hertz + i * anchor.minorStep));
        // A label outside the range is dropped together with its minor positions. Those of a label
        // that is kept may still lie beyond 1.
        if (label.position >= 0 && label.position <= 1)
            labels.push_back(std::move(label));
    }
}

MAxisRendererIntegers::MAxisRendererIntegers(int minimum, int maximum, int step, const MString& unit)
{
    // At least 1, so that equal ends don't divide by zero. The subtraction is done in double
    // because the difference of two ints can overflow.
    const double length = std::max(1.0, double(maximum) - minimum);
    labelNear = [=](double position) { return Label{ FormatPlain(minimum + position * length) + unit, position }; };
    // The 64-bit counter can step past the largest int, where an int would overflow.
    for (std::int64_t value = minimum; value <= maximum; value += std::max(step, 1))
        labels.push_back({ MString::FromInt64(value) + unit, double(value - minimum) / length });
}
