#pragma once

#include "core/text/MString.h"
#include "dsp/files/MAudioFileInfo.h"
#include "dsp/generator/MHarmonicSeries.h"

#include <optional>

// One period from the first channel of a recorded tone, and its harmonics.
struct MSampleAnalysis {
    // The position runs from 0 to 1 through the sample. It reads at most a second, and its text tells of a failure.
    MSampleAnalysis(const MAudioFileInfo& sample, double position);

    MString text; // translated
    MWave period = {};
    std::optional<MHarmonicSeries> harmonics; // none when it has failed
};
