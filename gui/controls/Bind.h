#pragma once

#include "values/MSwitchValue.h"

// Lets a button, caption button or check box show and change a switch, or stand for one item of a choice.
//
//     Bind(row.Add<MButton>("enable", MStdIcon::Enable), band[BandSettings::enabled]);
//     Bind(row.Add<MButton>("peak", Translate("Peak")), band[BandSettings::type], 0);
template <typename Control>
Control& Bind(Control& control, MValueHandle value, int item = MSwitchValue::noItem)
{
    control.SetValue({ std::move(value), item });
    return control;
}
