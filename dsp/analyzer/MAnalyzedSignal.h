#pragma once

#include "dsp/analyzer/MGraphSet.h"
#include "dsp/analyzer/MSampleQueue.h"

// One signal in the analyzer: its queued samples, and the results of its analysis.
struct MAnalyzedSignal {
    MSampleQueue queue;
    MGraphSet graphSet;
    int waiting = 0; // samples in the queue, when the analysis last counted them
};
