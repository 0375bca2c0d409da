#pragma once

#include "values/descriptions/MEnumNames.h"
#include "values/descriptions/TextCallbacks.h"

// Where the range that a target moves through lies, relative to the mapping's value.
enum class MRangeMode {
    UpAndDown, // equally far to both sides, and narrowed where one side would pass 0 or 1
    FullRange, // as wide as `range`, and shifted where it would pass 0 or 1
    UpOnly,
    DownOnly,
    Interval, // from the value to the maximal value
};

template <>
const MEnumNames& GetEnumNames<MRangeMode>();
// Documents know the modes by their numbers.
extern const MTextCallback RangeModeNumberCallback;
extern const char rangeModeHelp[];

// How far a controller or a multiparameter moves its target. All numbers are positions from 0 to 1.
struct MValueMapping {
    // Where the target stands when its source stands at this position.
    double MapValueRange(double position) const;

    bool operator==(const MValueMapping&) const = default;

    double value{};
    double maxValue{};
    double range{};
    MRangeMode mode{};
    bool isInverted{};
};
