#pragma once

#include "dsp/MEnvelopeComputer.h"
#include "dsp/generator/MADSR.h"

#include <algorithm>

// The level of a note over time. The sustain stage has a fixed short length here: a player holds its position there
// while the note lasts.
class MADSRComputer {
public:
    struct StageEnds {
        double delay, attack, hold, decay, sustain, release;
    };

    // Reserves memory, so that Prepare doesn't allocate for these settings or any whose curves have no more points.
    void Reserve(const MADSR& adsr);
    void Prepare(const MADSR& adsr);

    // From 0 to 1, also where the smoothing of a curved stage overshoots.
    double ComputeAt(double time) { return std::clamp(computer.ComputeAt(time), 0.0, 1.0); }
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
