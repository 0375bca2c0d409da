#pragma once

#include "dsp/MEnvelopeComputer.h"
#include "dsp/generator/MADSR.h"

// The level of a note over time. The sustain has a fixed short length in it: whoever plays the note stays there.
class MADSRComputer {
public:
    struct StageEnds {
        double delay, attack, hold, decay, sustain, release;
    };

    // These settings, and any others whose curves have no more points, are then prepared without taking memory.
    void Reserve(const MADSR& adsr);
    void Prepare(const MADSR& adsr);

    double ComputeAt(double time) { return computer.ComputeAt(time); }
    const StageEnds& GetStageEnds() const { return ends; }
    const MEnvelope& GetEnvelope() const { return envelope; }

private:
    void BuildFromStages(const MADSR& adsr);
    void BuildFromCurves(const MADSR& adsr);

    StageEnds ends = {};
    MEnvelope envelope;
    MEnvelope fall; // the release curve while it is fitted to the attack curve
    MEnvelopeComputer computer;
};
