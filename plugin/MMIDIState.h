#pragma once

#include "core/MShared.h"

// The host's transport at the start of a block, and what the MIDI controllers were last set to. Effects read it while
// they process; the format adapters write it before each block. Positions count in quarter notes.
struct MMIDIState {
    double tempo = 120; // quarter notes a minute
    double position = 0;
    double barStart = 0;
    int numerator = 4;
    int denominator = 4;
    bool playing = false;
    double cycleStart = -1; // both are -1 when the host isn't looping
    double cycleEnd = -1;

    // The rate at which the effect runs: the host's sample rate times the up-sampling factor.
    MShared<double> sampleRate = 44100;
    double GetQuartersPerSample() const { return tempo / (sampleRate * 60); }

    // False where the plugin format doesn't tell on which channel a controller, aftertouch or pitch bend has come.
    // Notes always have theirs.
    bool hasControllerChannels = true;

    double volume = 0.5;
    double pan = 0; // -1 to 1
    double pitchBend = 0; // -1 to 1
};
