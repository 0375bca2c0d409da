#pragma once

#include "values/descriptions/MValueTextHandler.h"

// A text handler made of two functions. Its objects are constants, so that tables of settings can point at them.
class MTextCallback final : public MValueTextHandler {
public:
    constexpr MTextCallback(MString (*format)(double), std::optional<double> (*parse)(const MString&))
        : format(format)
        , parse(parse)
    {
    }
    MString GetText(double value) const override { return format(value); }
    std::optional<double> Parse(const MString& text) const override;

private:
    MString (*format)(double value);
    std::optional<double> (*parse)(const MString& text);
};

// The text handlers for each unit. Each parses what it shows, with or without the unit. The comments say what the
// stored number is.
extern const MTextCallback PercentTextCallback; // a part: 0.5 is 50%
extern const MTextCallback MillisecondsTextCallback; // seconds
extern const MTextCallback TimeOrAutoTextHandler; // seconds, where 0 leaves the choice to the system
extern const MTextCallback FrequencyTextCallback; // hertz
extern const MTextCallback LogFrequencyTextCallback; // decimal logarithm of hertz
extern const MTextCallback AmplitudeDecibelTextCallback; // amplitude factor
extern const MTextCallback SqrtAmplitudeDecibelTextCallback; // square root of an amplitude factor
extern const MTextCallback PanTextCallback; // -1 (left) to 1 (right)
extern const MTextCallback DegreesTextCallback; // turns
extern const MTextCallback SignalGeneratorShapeTextCallback; // shape number; a fraction blends in the next
extern const MTextCallback MIDINoteTextCallback; // 0 to 127
extern const MTextCallback QTextCallback; // width of a band, 0 to 1
extern const MTextCallback ExactQTextCallback; // the width of a band, with all decimals of its Q
extern const MTextCallback SwitchTextCallback; // 0 or 1

// The number at the start of a text, if there is one. It may have marks between its thousands, as in "1 500", "1'500"
// and "1.234,5". A single point or comma is a decimal point: "1.500" is 1.5.
std::optional<double> ParseNumber(const MString& text);
// The same for a quantity that is larger than `tooSmall`: a single point or comma stands between thousands if the
// number would be too small otherwise, as 20 is for "20,000 Hz".
std::optional<double> ParseLargeNumber(MString text, double tooSmall);
// Whether a typed text names another quantity than the shown one, as "50%" does for a gain.
bool HasOtherUnit(const MString& typed, const MString& shown);
