/*
 * Pairs a function that formats a stored number with one that parses typed text, and offers each
 * pair as an MValueTextHandler. The parsers undo the unit of the formatter and turn its words,
 * such as "silence" or "center", back into numbers. They return an empty optional when the text
 * holds no usable number, which is different from a typed 0.
 */
#include "values/TextCallbacks.h"

#include "core/Decibels.h"
#include "core/RoundHalfUp.h"
#include "values/DisplayTexts.h"
#include "values/SignalGeneratorShapes.h"

#include <algorithm>
#include <cmath>

using Number = std::optional<double>;

Number ParseNumber(const MString& text)
{
    // NaN as the fallback tells a text without a number from one that says 0.
    const double number = text.ToDouble(std::nan(""));
    return std::isnan(number) ? std::nullopt : Number(number);
}

namespace {

bool Contains(const MString& text, const char* word)
{
    return text.FindNoCase(word) >= 0;
}

// The unit after the number needs no parsing: "50%" with a scale of 0.01 gives 0.5.
Number ParseScaled(const MString& text, double scale)
{
    const Number number = ParseNumber(text);
    return number ? Number(*number * scale) : std::nullopt;
}

Number ParsePercents(const MString& text)
{
    return ParseScaled(text, 0.01);
}

Number ParseMilliseconds(const MString& text)
{
    return ParseScaled(text, 0.001);
}

Number ParseTimeOrAuto(const MString& text)
{
    return Contains(text, "auto") ? 0 : ParseMilliseconds(text);
}

Number ParseFrequency(const MString& text)
{
    // Any "k" counts, so "12 kHz" and "12k" both give 12000.
    return ParseScaled(text, Contains(text, "k") ? 1000 : 1);
}

Number ParseLogFrequency(const MString& text)
{
    const Number hertz = ParseFrequency(text);
    // 0 and negative frequencies have no logarithm and count as no number. "1k" gives 3.
    return hertz && *hertz > 0 ? Number(std::log10(*hertz)) : std::nullopt;
}

Number ParseAmplitude(const MString& text)
{
    // No finite number of decibels stands for an amplitude of 0, so only the word can.
    if (Contains(text, "silence"))
        return 0;
    const Number decibels = ParseNumber(text);
    return decibels ? Number(ToAmplitude(*decibels)) : std::nullopt;
}

Number ParseSqrtAmplitude(const MString& text)
{
    const Number amplitude = ParseAmplitude(text);
    return amplitude ? Number(std::sqrt(*amplitude)) : std::nullopt;
}

Number ParsePan(const MString& text)
{
    if (Contains(text, "center"))
        return 0;
    // The side supplies the sign: "30% left" gives -0.3. Without a side, a typed minus does.
    return ParseScaled(text, Contains(text, "left") ? -0.01 : 0.01);
}

Number ParseDegrees(const MString& text)
{
    return ParseScaled(text, 1.0 / 360);
}

Number ParseSignalGeneratorShape(const MString& text)
{
    // "75% Sine, 25% Harmonics" lies a quarter of the way from "Sine" to the next shape.
    const int percent = text.Find(u'%');
    // Only the first share and name are read, as the second pair follows from them. "Sine" is
    // shape 5, so 75% of it gives 5 + 1 - 0.75 = 5.25.
    const int comma = text.Find(u',');
    const bool blended = percent >= 0 && comma > percent;
    MString name = blended ? text.Mid(percent + 1, comma - percent - 1) : text;
    name.Trim();
    for (int shape = 0; shape <= lastSignalGeneratorShape; ++shape)
        if (name.EqualsNoCase(signalGeneratorShapes[shape]))
            return blended ? shape + 1 - text.ToDouble() * 0.01 : shape;
    return ParseNumber(text);
}

// Handlers pass doubles, while FormatMIDINote takes an int; a fraction is cut off.
MString FormatNote(double note)
{
    return FormatMIDINote(static_cast<int>(note));
}

Number ParseNote(const MString& text)
{
    for (int note = 0; note < 128; ++note)
        if (text.EqualsNoCase(FormatMIDINote(note)))
            return note;
    return ParseNumber(text);
}

Number ParseQ(const MString& text)
{
    const Number q = ParseNumber(text);
    // The inverse of FormatQ. Clamping keeps the width within 0 to 1: Q 20 gives 0, Q 10.025 gives
    // 0.5 to the fourth power, 0.0625, and Q 0.05 gives 1.
    return q ? Number(std::pow((20 - std::clamp(*q, 0.05, 20.0)) / 19.95, 4)) : std::nullopt;
}

// Both functions are template arguments, so a handler has no state of its own and can be a
// constant that is ready before any code runs at start-up.
template <auto format, auto parse>
class TextCallback final : public MValueTextHandler {
    MString GetText(double value) const override { return format(value); }
    Number Parse(const MString& text) const override { return parse(text); }
};

// A default argument is lost when a function is passed as a template argument. This wrapper and
// the next one supply the separator.
MString FormatFrequencyWithBlank(double hertz)
{
    return FormatFrequency(hertz);
}

MString FormatLogFrequency(double exponent)
{
    return FormatFrequencyFromLog10(exponent);
}

MString FormatSqrtAmplitude(double root)
{
    return FormatVolumeDecibels(root * root);
}

constexpr TextCallback<FormatPercents, ParsePercents> percent;
constexpr TextCallback<FormatTimeMS, ParseMilliseconds> milliseconds;
constexpr TextCallback<FormatTimeOrAuto, ParseTimeOrAuto> timeOrAuto;
constexpr TextCallback<FormatFrequencyWithBlank, ParseFrequency> frequency;
constexpr TextCallback<FormatLogFrequency, ParseLogFrequency> logFrequency;
constexpr TextCallback<FormatVolumeDecibels, ParseAmplitude> amplitude;
constexpr TextCallback<FormatSqrtAmplitude, ParseSqrtAmplitude> sqrtAmplitude;
constexpr TextCallback<FormatPan, ParsePan> pan;
constexpr TextCallback<FormatDegreesFrom01, ParseDegrees> degrees;
constexpr TextCallback<FormatSignalGeneratorShape, ParseSignalGeneratorShape> signalGeneratorShape;
constexpr TextCallback<FormatNote, ParseNote> note;
constexpr TextCallback<FormatQ, ParseQ> q;

} // namespace

// The objects above are visible only in here. These references give them to the rest of the
// program without exposing the template.
const MValueTextHandler& PercentTextCallback = percent;
const MValueTextHandler& MillisecondsTextCallback = milliseconds;
const MValueTextHandler& TimeOrAutoTextHandler = timeOrAuto;
const MValueTextHandler& FrequencyTextCallback = frequency;
const MValueTextHandler& LogFrequencyTextCallback = logFrequency;
const MValueTextHandler& AmplitudeDecibelTextCallback = amplitude;
const MValueTextHandler& SqrtAmplitudeDecibelTextCallback = sqrtAmplitude;
const MValueTextHandler& PanTextCallback = pan;
const MValueTextHandler& DegreesTextCallback = degrees;
const MValueTextHandler& SignalGeneratorShapeTextCallback = signalGeneratorShape;
const MValueTextHandler& MIDINoteTextCallback = note;
const MValueTextHandler& QTextCallback = q;
