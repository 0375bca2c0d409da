#pragma once

#include "dsp/analyzer/MAnalyzedSignal.h"

#include <optional>

// A further signal that an effect captures to compare its sound with. It is analyzed as the displayed one is, also
// while the curves are off.
struct MComparisonSource : MAnalyzedSignal {
    std::optional<MProcessorKind> kind; // the only statistic that is gathered; all of them when unset
};
