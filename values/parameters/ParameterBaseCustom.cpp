/*
 * Stores a value and splits its notification: onChangeNow runs within StoreValue, even when
 * silent, while onChange runs from UpdateEditor.
 */
#include "values/parameters/ParameterBaseCustom.h"

void ParameterBaseCustom::StoreValue(int /*index*/, double value, bool silent)
{
    record.SetPosition(value);
    if (!silent && onChange && plugin)
        plugin->NeedUpdateEditor(*this);
    if (onChangeNow)
        onChangeNow();
}

void ParameterBaseCustom::UpdateEditor()
{
    if (onChange)
        onChange();
}
