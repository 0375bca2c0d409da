/*
 * Presets of MValueNumber that fix a starting value, a range and a way to show the number. The
 * stored number stays in its raw unit, such as seconds or a part of 1; the text handler converts
 * it when it is shown or typed. Step sizes are set in the constructor bodies, because SetSteps
 * measures them against the range that the base constructor has just stored.
 */
#pragma once

#include "values/AudibleRange.h"
#include "values/MValueNumber.h"
#include "values/descriptions/TextCallbacks.h"

// Numbers with a unit. Their constructors take the storage, then the minimum and the maximum.

struct MValuePercents : MValueNumber<double> {
    explicit MValuePercents(MValueStorage<double> part = 0.0, double minimum = 0, double maximum = 1)
        : MValueNumber(part, minimum, maximum, &PercentTextCallback)
    {
    }
};

// The storage accepts a pointer only to a field of exactly its own type, so float fields need this
// twin of MValuePercents.
struct MValuePercentsF : MValueNumber<float> {
    explicit MValuePercentsF(MValueStorage<float> part = 0.0f, float minimum = 0, float maximum = 1)
        : MValueNumber(part, minimum, maximum, &PercentTextCallback)
    {
    }
};

struct MValueVolume : MValueNumber<double> {
    explicit MValueVolume(MValueStorage<double> amplitude = 1.0, double minimum = 0, double maximum = 1)
        : MValueNumber(amplitude, minimum, maximum, &AmplitudeDecibelTextCallback)
    {
        // Equal steps of amplitude weigh more at low levels, hence the small one: at 1 it changes
        // the level by about 0.0035 dB, at 0.01 by about 0.34 dB.
        SetSteps(0.0004, 0.1);
    }
};

// Holds the square root of the amplitude, so that low levels get more room.
struct MValueVolumeSqr : MValueNumber<double> {
    // A root of 0.5 is an amplitude of 0.25, about -12 dB.
    explicit MValueVolumeSqr(MValueStorage<double> root = 1.0, double minimum = 0, double maximum = 1)
        : MValueNumber(root, minimum, maximum, &SqrtAmplitudeDecibelTextCallback)
    {
    }
};

// A gain in dB, shown by its `format`, such as "{+0.2} dB".
struct MValueGain : MValueNumber<double> {
    using MValueNumber::MValueNumber;
};

struct MValuePitch : MValueNumber<double> {
    explicit MValuePitch(MValueStorage<double> ratio = 1.0, double minimum = 0.25, double maximum = 4)
        : MValueNumber(ratio, minimum, maximum)
    {
        // There is no text handler here, so this pattern makes the text.
        format = "{0;+.02}";
        // The default range spans 3.75, which reduces these to 0.0375 and 0.375.
        SetSteps(0.1, 1);
    }
};

// Holds the decimal logarithm of the frequency.
struct MValueFrequencyLog : MValueNumber<double> {
    // The default exponent of 2 is 100 Hz.
    explicit MValueFrequencyLog(MValueStorage<double> exponent = 2.0, double minimum = lowestAudibleLogFrequency,
        double maximum = highestAudibleLogFrequency)
        : MValueNumber(exponent, minimum, maximum, &LogFrequencyTextCallback)
    {
    }
};

struct MValueFrequencyLinear : MValueNumber<double> {
    explicit MValueFrequencyLinear(MValueStorage<double> hertz = 1000.0, double minimum = lowestAudibleFrequency,
        double maximum = highestAudibleFrequency)
        : MValueNumber(hertz, minimum, maximum, &FrequencyTextCallback)
    {
    }
};

struct MValuePan : MValueNumber<double> {
    explicit MValuePan(MValueStorage<double> pan = 0.0, double minimum = -1, double maximum = 1)
        : MValueNumber(pan, minimum, maximum, &PanTextCallback)
    {
        // One step is one percent in the text. The default range of 2 would allow up to 0.02 and
        // 0.2, so both stay as given.
        SetSteps(0.01, 0.1);
    }
};

struct MValueTimeMS : MValueNumber<double> {
    explicit MValueTimeMS(MValueStorage<double> seconds = 1.0, double minimum = 0, double maximum = 1)
        : MValueNumber(seconds, minimum, maximum, &MillisecondsTextCallback)
    {
        // Assigned directly, so a short range doesn't reduce them: with a maximum of 0.05 a step
        // is still 1 ms, where SetSteps would make it 0.5 ms.
        step = 0.001;
        maximalIncrement = 0.01;
    }
};

struct MValueDegreesFrom01 : MValueNumber<double> {
    explicit MValueDegreesFrom01(MValueStorage<double> turns = 0.0, double minimum = 0, double maximum = 1)
        : MValueNumber(turns, minimum, maximum, &DegreesTextCallback)
    {
    }
};

// The whole part selects a shape and the fraction blends in the next one.
struct MValueSignalGeneratorShape : MValueNumber<double> {
    explicit MValueSignalGeneratorShape(MValueStorage<double> shape = 5.0, double minimum = 0, double maximum = 15)
        : MValueNumber(shape, minimum, maximum, &SignalGeneratorShapeTextCallback)
    {
    }
};

struct MValueMIDINote : MValueNumber<int> {
    explicit MValueMIDINote(MValueStorage<int> note = 0, int minimum = 0, int maximum = 127)
        : MValueNumber(note, minimum, maximum, &MIDINoteTextCallback)
    {
    }
};
