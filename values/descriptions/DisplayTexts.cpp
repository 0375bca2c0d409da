/*
 * Turns stored quantities into the texts that users read. Most functions choose the unit or the
 * number of decimals by the size of the number, and several use a word or a plain zero where it
 * vanishes. Functions for a derived quantity convert it and call the one for the basic quantity,
 * so that both read alike.
 */
#include "values/descriptions/DisplayTexts.h"

#include "core/Decibels.h"
#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "values/descriptions/BandWidth.h"
#include "values/descriptions/SignalGeneratorShapes.h"

#include <algorithm>
#include <cmath>

namespace {

// Numbers nearer to 0 than this are 0.
constexpr double smallest = 1e-50;

// Indexed by the semitones above C.
constexpr const char* noteNames[] = { "C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B" };

MString FormatNumber(const char* pattern, double number)
{
    return Format(pattern, number);
}

MString FormatWhole(const char* pattern, double number)
{
    constexpr double largest = 1e18; // a description may give a value any range
    // Converting a double beyond the range of the integer would be undefined, so it is limited
    // first. fmin skips NaN, which therefore comes out as 1e18.
    return Format(pattern, static_cast<std::int64_t>(std::fmax(std::fmin(number, largest), -largest)));
}

} // namespace

MString FormatPercents(double part)
{
    return FormatNumber(std::abs(part) < 0.01 ? "{0.2}%" : "{0.1}%", part * 100);
}

MString FormatVolumeDecibelsNoUnit(double amplitude)
{
    // The logarithm of 0 is minus infinity, so a word takes its place.
    if (std::abs(amplitude) < smallest)
        return "silence";
    const double decibels = ToDecibels(amplitude);
    return FormatNumber(std::abs(decibels) < 10 ? "{0;.2}" : "{0;.1}", decibels);
}

MString FormatVolumeDecibels(double amplitude)
{
    const MString text = FormatVolumeDecibelsNoUnit(amplitude);
    // The same test as in the function above, so that "silence" gets no unit.
    return std::abs(amplitude) < smallest ? text : text + " dB";
}

MString FormatFrequency(double hertz, const MString& separator)
{
    const double size = std::abs(hertz);
    if (size < 1e-5)
        return "0" + separator + "Hz";
    // Decimals shrink as the frequency grows. The size is tested before rounding, so 9999.6 still
    // reads "10000 Hz", not "10.0 kHz".
    if (size < 100)
        return FormatNumber(size < 1 ? "{0;.4}" : size < 10 ? "{0;.2}" : "{0;.1}", hertz) + separator + "Hz";
    if (size < 10000)
        return FormatWhole("{0}", RoundHalfUp(hertz)) + separator + "Hz";
    return FormatNumber("{0;.1}", hertz * 0.001) + separator + "kHz";
}

MString FormatFrequencyFromLog10(double exponent, const MString& separator)
{
    return FormatFrequency(std::pow(10, exponent), separator);
}

MString FormatTimeMS(double seconds)
{
    const double size = std::abs(seconds);
    if (size < smallest)
        return "0 ms";
    const double milliseconds = seconds * 1000;
    if (size >= 0.01)
        return FormatWhole("{0} ms", RoundHalfUp(milliseconds));
    // Shorter times get more decimals: 0.0005 s reads "0.50 ms", and 0.00005 s "0.050 ms".
    return FormatNumber(size < 0.0001 ? "{0.3} ms" : size < 0.001 ? "{0.2} ms" : "{0.1} ms", milliseconds);
}

MString FormatTimeOrAuto(double seconds)
{
    return std::abs(seconds) < smallest ? "Auto" : FormatTimeMS(seconds);
}

MString FormatPan(double pan)
{
    if (std::abs(pan) < smallest)
        return "center";
    // 100 × 0.29 is a little less than 29, and has to read as 29.
    const double percents = std::floor(std::abs(pan) * 100 + 1e-9);
    // The sign becomes the side. Percents are cut, not rounded, so 0.999 reads "99% right".
    return FormatWhole(pan < 0 ? "{0}% left" : "{0}% right", percents);
}

MString FormatDegreesFrom01(double turns)
{
    const MString degree(u'\u00B0');
    if (std::abs(turns) < smallest)
        return "0" + degree + " (0%)";
    return FormatWhole("{0}", RoundHalfUp(360 * turns)) + degree + FormatNumber(" ({0.1}%)", 100 * turns);
}

MString FormatSignalGeneratorShape(double shape)
{
    shape = shape > 0 ? std::min<double>(shape, lastSignalGeneratorShape) : 0; // "not a number" has no shape either
    // Stays one below the last shape, so that `first + 1` is always in the table. The last shape
    // itself is then a share of 100.
    const int first = std::min(static_cast<int>(shape), lastSignalGeneratorShape - 1);
    const int share = static_cast<int>(RoundHalfUp(100 * (shape - first)));
    // A blend that rounds to a pure shape shows one name: 5.996 has a share of 100 and reads as
    // shape 6.
    if (share == 0 || share == 100)
        return signalGeneratorShapes[share ? first + 1 : first];
    return Format(
        "{0}% {1}, {2}% {3}", 100 - share, signalGeneratorShapes[first], share, signalGeneratorShapes[first + 1]);
}

MString FormatMIDINote(int note)
{
    if (note < 0 || note > 127)
        return {};
    // 60 is 5 × 12 + 0, hence "C5".
    return noteNames[note % 12] + MString::FromInt64(note / 12);
}

MString FrequencyToNoteText(double hertz)
{
    // Semitones are counted from so many octaves below C0 that no audible note is negative.
    constexpr int lowestOctave = -100;
    // 440 Hz is A4, 4 × 12 + 9 = 57 semitones above C0. 445 Hz gives about 1257.2: note 1257 is
    // name 9 in octave 104 - 100, with 20 cents left over.
    const double semitones = 12 * std::log2(hertz / 440) + 57 - 12 * lowestOctave;
    // 0 Hz gives minus infinity and a negative frequency NaN. Below -0.5 the note would round to a
    // negative index into the names.
    if (!std::isfinite(semitones) || semitones < -0.5)
        return {};
    const auto note = static_cast<int>(RoundHalfUp(semitones));
    const auto cents = static_cast<int>(RoundHalfUp(100 * (semitones - note)));
    return Format("{0}{1} ({2+} cents)", noteNames[note % 12], note / 12 + lowestOctave, cents);
}

MString GetNoteName(double hertz)
{
    const MString withCents = FrequencyToNoteText(hertz);
    // Cuts at the blank before the cents. An empty text has none, and the maximum turns the -1
    // into a length of 0.
    return withCents.Mid(0, std::max(0, withCents.Find(u' ')));
}

MString FormatQ(double width)
{
    return FormatNumber("{0;.2}", GetQFromWidth(width));
}
