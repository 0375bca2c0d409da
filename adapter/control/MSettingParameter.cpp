#include "adapter/control/MSettingParameter.h"

double MSettingParameter::GetValue(int) const
{
    const MLocker held(context.lock);
    return get();
}

void MSettingParameter::StoreValue(int, double value, bool /*silent*/)
{
    const MLocker held(context.lock);
    set(value);
    context.changeCount.Count();
}

std::optional<double> MSettingParameter::ParseText(int, const MString& text) const
{
    const std::optional<double> value = setting.Parse(text);
    return value ? std::optional(setting.PositionOf(*value)) : std::nullopt;
}
