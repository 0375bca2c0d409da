#include "values/descriptions/TextCallbacks.h"

#include "core/Decibels.h"
#include "core/RoundHalfUp.h"
#include "core/text/Characters.h"
#include "core/text/MCharFilter.h"
#include "values/AudibleRange.h"
#include "values/descriptions/BandWidth.h"
#include "values/descriptions/DisplayTexts.h"
#include "values/descriptions/SignalGeneratorShapes.h"

#include <algorithm>
#include <cmath>
#include <string_view>

using Number = std::optional<double>;

namespace {

// What may stand between thousands, besides points and commas.
constexpr std::u16string_view thousandsMarks = u" \u00A0\u2009\u202F'\u2019";

int CountDigits(const MString& text, int start)
{
    int end = start;
    while (end < text.Length() && IsDigit(text[end]))
        ++end;
    return end - start;
}

// Whether the character is a point or a comma, and followed by a digit.
bool IsPointInNumber(const MString& text, int at)
{
    return CountDigits(text, at + 1) > 0 && (text[at] == u'.' || text[at] == u',');
}

Number ParseDecimal(MString text)
{
    // Many number pads have only a comma, at which reading a number would stop: "0,7" must not become 0.
    text.ReplaceChar(u',', ".");
    const double number = text.ToDouble(std::nan(""));
    return std::isnan(number) ? std::nullopt : Number(number);
}

} // namespace

Number ParseNumber(const MString& text)
{
    return ParseLargeNumber(text, 0);
}

Number ParseLargeNumber(MString text, double tooSmall)
{
    text.ReplaceChar(u'\u2212', "-"); // the minus of printed texts
    const Number decimal = ParseDecimal(text);
    int at = 0;
    while (at < text.Length() && (IsBlank(text[at]) || text[at] == u'-' || text[at] == u'+'))
        ++at;
    const int first = CountDigits(text, at);
    at += first;
    if (first == 0 || first > 3 || CountDigits(text, at + 1) != 3)
        return decimal;

    // The last of several points and commas may be the decimal point, but not the first.
    const char16_t mark = text[at];
    const bool isBetweenThousands = IsPointInNumber(text, at)
        ? IsPointInNumber(text, at + 4) || (decimal >= 1 && decimal <= tooSmall)
        : thousandsMarks.find(mark) != thousandsMarks.npos;
    if (!isBetweenThousands)
        return decimal;
    for (; CountDigits(text, at + 1) == 3 && text[at] == mark; at += 3)
        text.Delete(at, 1);
    return ParseDecimal(text);
}

namespace {

enum class Quantity { None, Part, Level, Frequency, Time };

// What the first unit in a text measures. Other words, such as "semitones", are no units.
Quantity FindQuantity(const MString& text)
{
    constexpr std::pair<const char*, Quantity> units[] = { { "dB", Quantity::Level }, { "Hz", Quantity::Frequency },
        { "kHz", Quantity::Frequency }, { "k", Quantity::Frequency }, { "ms", Quantity::Time }, { "s", Quantity::Time },
        { "sec", Quantity::Time }, { "min", Quantity::Time } };
    for (int start = 0, end = 0; start < text.Length(); start = end + 1) {
        for (end = start; end < text.Length() && MCharFilter::LettersFilter.Accept(text[end]);)
            ++end;
        const MString word = text.Mid(start, end - start);
        for (const auto& [unit, quantity] : units)
            if (word.EqualsNoCase(unit))
                return quantity;
        if (end < text.Length() && text[end] == u'%')
            return Quantity::Part;
    }
    return Quantity::None;
}

bool Contains(const MString& text, const char* word)
{
    return text.FindNoCase(word) >= 0;
}

Number ParseScaled(const MString& text, double scale)
{
    const Number number = ParseNumber(text);
    return number ? Number(*number * scale) : std::nullopt;
}

Number ParsePercents(const MString& text)
{
    return ParseScaled(text, 0.01);
}

// The text that follows the number at the start of a text.
MString GetUnit(const MString& text)
{
    constexpr std::u16string_view inNumbers = u"0123456789+-\u2212.,eE \t";
    int start = 0;
    while (start < text.Length()
        && (inNumbers.find(text[start]) != inNumbers.npos || thousandsMarks.find(text[start]) != thousandsMarks.npos))
        ++start;
    return text.Mid(start, text.Length() - start);
}

Number ParseMilliseconds(const MString& text)
{
    // Units are matched by their beginning, so that "sec" and "seconds" count too.
    const std::pair<MString, double> units[] = { { "s", 1 }, { "min", 60 }, { "u", 1e-6 }, { "micro", 1e-6 },
        { MString(u'\u00B5'), 1e-6 }, { MString(u'\u03BC'), 1e-6 } };
    const MString typed = GetUnit(text);
    for (const auto& [unit, seconds] : units)
        if (typed.FindNoCase(unit) == 0)
            return ParseScaled(text, seconds);
    return ParseScaled(text, 0.001);
}

Number ParseTimeOrAuto(const MString& text)
{
    // Times that are shown as "0.000 ms" aren't 0, which is automatic.
    constexpr double shortest = 1e-7;
    if (Contains(text, "auto"))
        return 0;
    return text == FormatTimeMS(shortest) ? shortest : ParseMilliseconds(text);
}

Number ParseFrequency(const MString& text)
{
    const int k = text.FindNoCase("k");
    if (k < 0) // read as 20 Hz, "20,000" would turn a low-pass that is to be off into silence
        return ParseLargeNumber(text, lowestAudibleFrequency);
    MString kilohertz = text;
    if (CountDigits(text, k + 1) > 0)
        kilohertz.ReplaceChar(text[k], "."); // "2k5" is 2.5 kHz
    return ParseScaled(kilohertz, 1000);
}

Number ParseLogFrequency(const MString& text)
{
    const Number hertz = ParseFrequency(text);
    return hertz && *hertz > 0 ? Number(std::log10(*hertz)) : std::nullopt;
}

Number ParseAmplitude(const MString& text)
{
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
    return ParseScaled(text, Contains(text, "left") ? -0.01 : 0.01);
}

Number ParseDegrees(const MString& text)
{
    return GetUnit(text).Find(u'%') == 0 ? ParsePercents(text) : ParseScaled(text, 1.0 / 360);
}

Number ParseSignalGeneratorShape(const MString& text)
{
    // "75% Sine, 25% Harmonics" lies a quarter of the way from "Sine" to the next shape.
    const int percent = text.Find(u'%');
    const int comma = text.Find(u',');
    const bool blended = percent >= 0 && comma > percent;
    MString name = blended ? text.Mid(percent + 1, comma - percent - 1) : text;
    name.Trim();
    for (int shape = 0; shape <= lastSignalGeneratorShape; ++shape)
        if (name.EqualsNoCase(signalGeneratorShapes[shape]))
            return blended ? shape + 1 - text.ToDouble() * 0.01 : shape;
    return ParseNumber(text);
}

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
    return q ? Number(GetWidthFromQ(*q)) : std::nullopt;
}

MString FormatExactQ(double width)
{
    return MString::FromFloat64(GetQFromWidth(width), storedQDecimals);
}

MString FormatSwitch(double value)
{
    return value >= 0.5 ? "On" : "Off";
}

Number ParseSwitch(const MString& text)
{
    if (text.EqualsNoCase("On"))
        return 1;
    return text.EqualsNoCase("Off") ? 0 : ParseNumber(text);
}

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

} // namespace

bool HasOtherUnit(const MString& typed, const MString& shown)
{
    const Quantity quantity = FindQuantity(typed);
    return quantity != Quantity::None && quantity != FindQuantity(shown);
}

std::optional<double> MTextCallback::Parse(const MString& text) const
{
    constexpr double typical = 0.5; // the ends of many ranges have names in place of a unit
    return HasOtherUnit(text, format(typical)) ? std::nullopt : parse(text);
}

constinit const MTextCallback PercentTextCallback(FormatPercents, ParsePercents);
constinit const MTextCallback MillisecondsTextCallback(FormatTimeMS, ParseMilliseconds);
constinit const MTextCallback TimeOrAutoTextHandler(FormatTimeOrAuto, ParseTimeOrAuto);
constinit const MTextCallback FrequencyTextCallback(FormatFrequencyWithBlank, ParseFrequency);
constinit const MTextCallback LogFrequencyTextCallback(FormatLogFrequency, ParseLogFrequency);
constinit const MTextCallback AmplitudeDecibelTextCallback(FormatVolumeDecibels, ParseAmplitude);
constinit const MTextCallback SqrtAmplitudeDecibelTextCallback(FormatSqrtAmplitude, ParseSqrtAmplitude);
constinit const MTextCallback PanTextCallback(FormatPan, ParsePan);
constinit const MTextCallback DegreesTextCallback(FormatDegreesFrom01, ParseDegrees);
constinit const MTextCallback SignalGeneratorShapeTextCallback(FormatSignalGeneratorShape, ParseSignalGeneratorShape);
constinit const MTextCallback MIDINoteTextCallback(FormatNote, ParseNote);
constinit const MTextCallback QTextCallback(FormatQ, ParseQ);
constinit const MTextCallback ExactQTextCallback(FormatExactQ, ParseQ);
constinit const MTextCallback SwitchTextCallback(FormatSwitch, ParseSwitch);
