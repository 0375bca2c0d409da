#include "adapter/control/MValueMapping.h"

#include <algorithm>

template <>
const MEnumNames& GetEnumNames<MRangeMode>()
{
    static constexpr const char* items[] = { "Up and down", "Full range", "Up only", "Down only", "Interval" };
    static constexpr MEnumNames names{ items };
    return names;
}

constinit const MTextCallback RangeModeNumberCallback(
    [](double mode) { return MString::FromInt64(static_cast<int>(mode)); }, ParseNumber);

double MValueMapping::MapValueRange(double position) const
{
    const double way = isInverted ? 1 - position : position;
    const double swing = 2 * way - 1;
    const double half = range / 2;
    switch (mode) {
    case MRangeMode::UpAndDown:
        return value + swing * std::min({ half, value, 1 - value });
    case MRangeMode::FullRange:
        return std::clamp(value, half, 1 - half) + swing * half;
    case MRangeMode::UpOnly:
        return value + way * std::min(range, 1 - value);
    case MRangeMode::DownOnly:
        return value - way * std::min(range, value);
    case MRangeMode::Interval:
        return value + way * (maxValue - value);
    }
    return value;
}
