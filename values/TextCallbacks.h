#pragma once

#include "values/MValueTextHandler.h"

// The units in which values and parameters are shown and typed. What one of them shows, it also understands; the unit
// may be left out. Named after what is stored.
extern const MValueTextHandler& PercentTextCallback; // a part: 0.5 is 50%
extern const MValueTextHandler& MillisecondsTextCallback; // seconds
extern const MValueTextHandler& TimeOrAutoTextHandler; // seconds, where 0 leaves the choice to the system
extern const MValueTextHandler& FrequencyTextCallback; // hertz
extern const MValueTextHandler& LogFrequencyTextCallback; // decimal logarithm of hertz
extern const MValueTextHandler& AmplitudeDecibelTextCallback; // amplitude factor
extern const MValueTextHandler& SqrtAmplitudeDecibelTextCallback; // square root of an amplitude factor
extern const MValueTextHandler& PanTextCallback; // -1 (left) to 1 (right)
extern const MValueTextHandler& DegreesTextCallback; // turns
extern const MValueTextHandler& SignalGeneratorShapeTextCallback; // number of a shape, with the share of the next
extern const MValueTextHandler& MIDINoteTextCallback; // 0 to 127
extern const MValueTextHandler& QTextCallback; // width of a band, 0 to 1

// The number at the start of a text, if there is one.
std::optional<double> ParseNumber(const MString& text);
