/*
 * Creates value controls with their labels in the parent's layout. CreateSettingControl takes the
 * label and name from a setting; unless the setting is a choice, it goes on to CreateTracker,
 * which makes a knob or leaves the rest to CreateValueControlByStyle.
 */
#include "gui/values/CreateTracker.h"

#include "core/text/Translate.h"
#include "gui/controls/MStatic.h"
#include "gui/values/MKnob.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/values/MValueButton.h"
#include "gui/window/layouts/MLayoutGrid.h"

namespace {

template <typename Control>
MControlValue& AddLabelled(MControl& parent, const MString& label, MString name, MValueHandle value)
{
    // The control has to exist first, as its label is created for it.
    Control& control = parent.Add<Control>(std::move(name), std::move(value));
    CreateLabel(label, control);
    return control;
}

MControlValue& AddKnob(MControl& parent, const MString& label, MString name, MValueHandle value)
{
    MLayout& layout = parent.GetLayouts().empty() ? parent.AddLayout<MLayoutGrid>(2) : *parent.GetLayouts().back();
    MKnob& knob = layout.Add<MKnob>(std::move(name), std::move(value), label);
    // A knob is given its label directly, so in a grid it spans the two cells that a label and a
    // control would fill.
    if (auto* grid = dynamic_cast<MLayoutGrid*>(&layout))
        grid->SetHorizontalSpan(knob, 2);
    return knob;
}

} // namespace

MControlValue& CreateTracker(MControl& parent, MEditorMode mode, const MString& label, MString name, MValueHandle value)
{
    if (mode == MEditorMode::Knobs)
        return AddKnob(parent, label, std::move(name), std::move(value));
    return CreateValueControlByStyle(parent, mode, label, std::move(name), std::move(value));
}

MControlValue& CreateValueControlByStyle(
    MControl& parent, MEditorMode mode, const MString& label, MString name, MValueHandle value)
{
    if (mode == MEditorMode::Buttons)
        return AddLabelled<MValueButton>(parent, label, std::move(name), std::move(value));
    return AddLabelled<MTracker>(parent, label, std::move(name), std::move(value));
}

MControlValue& CreateSettingControl(MControl& parent, MEditorMode mode, std::unique_ptr<MValueSetting> value)
{
    // The value must have a setting, which is looked up before `value` is moved away.
    const MSetting& setting = *value->GetSetting();
    const MString label = Translate(setting.label);
    if (setting.IsChoice())
        return AddLabelled<MSwitcher>(parent, label, GetControlName(setting), std::move(value));
    return CreateTracker(parent, mode, label, GetControlName(setting), std::move(value));
}

MString GetControlName(const MSetting& setting)
{
    // The label is used untranslated here, so the name is the same in every language.
    return setting.storedName != nullptr ? setting.storedName : setting.label;
}
