#pragma once

#include "core/text/MString.h"

// The texts of quantities, the same in controls, meters, graphs and hosts. Callers pass what is stored; the comments
// name its unit.

MString FormatPercents(double part); // 0.5 is "50.0%"
MString FormatVolumeDecibels(double amplitude); // 1 is "0.00 dB", 0 is "silence"
MString FormatVolumeDecibelsNoUnit(double amplitude);
MString FormatFrequency(double hertz, const MString& separator = " "); // "632 Hz", "12.0 kHz"
MString FormatFrequencyFromLog10(double exponent, const MString& separator = " ");
MString FormatTimeMS(double seconds); // "250 ms"
MString FormatTimeOrAuto(double seconds); // 0 is "Auto"
MString FormatPan(double pan); // -1 is "100% left", 0 is "center"
MString FormatDegreesFrom01(double turns); // 0.25 is "90° (25.0%)"
MString FormatSignalGeneratorShape(double shape); // 5.25 is "75% Sine, 25% Harmonics"
MString FormatMIDINote(int note); // 60 is "C5"
MString FrequencyToNoteText(double hertz); // 445 is "A4 (+20 cents)"
MString GetNoteName(double hertz); // 445 is "A4"
MString FormatQ(double width); // 0 is the sharpest band, "20.00"; 1 the broadest, "0.05"
