#pragma once

#include "core/text/MString.h"
#include "dsp/files/MAudioFileInfo.h"
#include "dsp/generator/MHarmonicSeries.h"

#include <optional>

// One period from the first channel of a recorded tone, and its harmonics.
struct MSampleAnalysis {
    // Analyzes at most a second, at a position from 0 to 1 in the sample. A failure is described in `text`.
    MSampleAnalysis(const MAudioFileInfo& sample, double position);

    MString text; // translated
    MWave period = {};
    std::optional<MHarmonicSeries> harmonics; // unset when the analysis has failed
};
