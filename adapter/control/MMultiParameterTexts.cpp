#include "adapter/control/MMultiParameterTexts.h"

#include "plugin/MAudioPluginAutomation.h"

MString MMultiParameterTexts::FormatValue(double value) const
{
    value = MRange::ClampPosition(value);
    if (ShowsTarget())
        return FormatTarget(data.ComputeLinkValue(data.links[0], value));
    if (data.mode == MMultiParameterMode::Banks)
        return MString::FromFloat64(1 + (data.bankCount - 1) * value, 2);
    return PercentTextCallback.GetText(value);
}

std::optional<double> MMultiParameterTexts::ParseValue(const MString& text) const
{
    if (ShowsTarget())
        return FindValue(ParseTarget(text));
    const bool isBank = data.mode == MMultiParameterMode::Banks;
    if (isBank && HasOtherUnit(text, FormatValue(0)))
        return std::nullopt;
    const std::optional<double> number = isBank ? ParseNumber(text) : PercentTextCallback.Parse(text);
    const MRange range = isBank ? MRange{ 1, static_cast<double>(data.bankCount) } : MRange{ 0, 1 };
    return number ? std::optional(range.PositionOf(*number)) : std::nullopt;
}

std::optional<double> MMultiParameterTexts::FindValue(std::optional<double> target) const
{
    if (!target)
        return std::nullopt;
    if (const std::optional<double> value = data.FindValueForTarget(*target))
        return value;
    // The text of an end or of a bank is rounded, and may so name a target just out of reach.
    const int stopCount = data.mode == MMultiParameterMode::Banks ? data.bankCount : 2;
    const MString text = FormatTarget(*target);
    for (int stop = 0; stop < stopCount; ++stop)
        if (const double value = stop / (stopCount - 1.0); FormatValue(value) == text)
            return value;
    return std::nullopt;
}

MString MMultiParameterTexts::GetValueText() const
{
    return ShowsTarget() ? FormatTarget(plugin.GetParameter(GetTarget())) : FormatValue(data.value);
}

MString MMultiParameterTexts::FormatTarget(double position) const
{
    position = MRange::ClampPosition(position);
    if (isAsking || GetTarget() < 0)
        return PercentTextCallback.GetText(position);
    // The plugin's call never raises, so the flag needs no scope guard.
    isAsking = true;
    MString text = plugin.GetParameterValueNameFrom01(GetTarget(), position);
    isAsking = false;
    return text;
}

std::optional<double> MMultiParameterTexts::ParseTarget(const MString& text) const
{
    if (isAsking || GetTarget() < 0)
        return PercentTextCallback.Parse(text);
    isAsking = true;
    const std::optional<double> position = plugin.ParseParameterValueName(GetTarget(), text);
    isAsking = false;
    return position;
}
