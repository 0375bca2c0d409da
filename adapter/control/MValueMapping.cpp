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

const char rangeModeHelp[]
    = "<name>Range mode</name> defines how the parameter range is deduced. <p><value>Up and down</value> mode makes "
      "the values go above and below selected <reference>Value</reference>, which is considered the center. The "
      "interval is compressed if necessary. For example, when value is 10% and range 100%, possible outputs are going "
      "from 0% to 20%, thus maximal interval around 10%.<p><value>Full range</value> mode is similar, except the "
      "interval is never compressed, so the selected value may not be the center anymore. For example, when value is "
      "10% and range 50%, possible outputs are going from 0% to 50%. But if value is 50%, then the interval is from "
      "25% to 75%.<p><value>Up only</value> and <value>Down only</value> modes go from the selected value up/down "
      "only. For example, when value is 10% and range 50%, possible outputs are going from 10% to 60% in up only "
      "mode.<p><value>Interval</value> mode is the simplest and goes between the specified value and the maximal "
      "value.";

double MValueMapping::MapValueRange(double position) const
{
    const double fraction = isInverted ? 1 - position : position;
    const double swing = 2 * fraction - 1;
    const double half = range / 2;
    switch (mode) {
    case MRangeMode::UpAndDown:
        return value + swing * std::min({ half, value, 1 - value });
    case MRangeMode::FullRange:
        return std::clamp(value, half, 1 - half) + swing * half;
    case MRangeMode::UpOnly:
        return value + fraction * std::min(range, 1 - value);
    case MRangeMode::DownOnly:
        return value - fraction * std::min(range, value);
    case MRangeMode::Interval:
        return value + fraction * (maxValue - value);
    }
    return value;
}
