#pragma once

#include "gui/controls/Bind.h"
#include "values/MLive.h"

// Like Bind, for a switch that is a field of a live record and has no description.
//
//     BindSwitch(row.Add<MCheckBox>("fill", Translate("Fill")), graph.Part(&MAnalyzerGraphSettings::isFilled));
template <typename Control>
Control& BindSwitch(Control& control, const MLive<bool>& isOn)
{
    return Bind(control, MakeSwitch([=] { return *isOn; }, [=](bool on) { isOn.Set(on); }));
}
