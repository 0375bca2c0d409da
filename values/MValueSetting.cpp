#include "values/MValueSetting.h"

#include "io/xml/MXMLElement.h"
#include "values/descriptions/TextCallbacks.h"

#include <memory>

namespace {

constexpr int maximalStepsInIncrement = 10;

} // namespace

MValueSetting::MValueSetting(const MSetting& setting)
    : MValueSetting(setting, Getter(), Setter())
{
    const auto own = std::make_shared<double>(setting.defaultValue);
    get = [own] { return *own; };
    set = [own](double value) { *own = value; };
}

MValueSetting::MValueSetting(const MSetting& setting, Getter get, Setter set)
    : defaultValue(setting.defaultValue)
    , setting(setting)
    , get(std::move(get))
    , set(std::move(set))
{
}

bool MValueSetting::SetValue(double value)
{
    const double before = get();
    if (std::isnan(value) || setting.Clamp(value) == before)
        return false;
    set(setting.Clamp(value));
    return get() != before; // a field of less precision may round it back
}

bool MValueSetting::SetText(const MString& text)
{
    // The shown text is rounded: confirming it unchanged must not move the value.
    if (text == GetText())
        return false;
    const std::optional<double> value = parseText ? parseText(text) : setting.Parse(text);
    return value && SetValue(*value);
}

bool MValueSetting::Step(int count)
{
    if (count == 0)
        return false;
    if (setting.kind != MSetting::Kind::Real)
        return SetValue(get() + count);
    if (get() != steps.to)
        steps = { .from = get() };
    steps.count += count;
    const double position = setting.PositionOf(steps.from) + steps.count * stepSize;
    const bool hasChanged = SetValue(steps.count == 0 ? steps.from : ValueAfterSteps(position));
    // Whole steps that an end of the range has swallowed don't count.
    steps.to = position > -stepSize && position < 1 + stepSize ? get() : std::nan("");
    return hasChanged;
}

// Steps that pass 0 or the default meet it exactly: code that tests for 0 dB would miss a tiny remainder.
double MValueSetting::ValueAfterSteps(double position) const
{
    for (const double exact : { defaultValue, 0.0 })
        if (std::abs(position - setting.PositionOf(exact)) < stepSize / 1000)
            return exact;
    return setting.ValueAt(position);
}

bool MValueSetting::Increment(int count, int acceleration)
{
    return Step(count * static_cast<int>(std::min<double>(std::ldexp(1.0, acceleration), maximalStepsInIncrement)));
}

int MValueSetting::GetItemCount() const
{
    const MRange range = setting.GetRange();
    return setting.kind == MSetting::Kind::Real ? 0 : static_cast<int>(range.maximum - range.minimum) + 1;
}

int MValueSetting::GetItemIndex() const
{
    return GetItemCount() > 0 ? static_cast<int>(setting.Clamp(get()) - setting.GetRange().minimum) : 0;
}

void MValueSetting::Save(MXMLElement& element) const
{
    element.SetDoubleAttribute(id, get());
}

void MValueSetting::Load(const MXMLElement& element)
{
    if (const MString* stored = element.FindAttribute(id))
        SetValue(ParseNumber(*stored).value_or(get()));
    else
        ResetToDefault();
}
