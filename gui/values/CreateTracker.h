#pragma once

#include "gui/values/MControlValue.h"
#include "values/MValueSetting.h"
#include "values/descriptions/MEditorMode.h"

// Labelled value controls of the kind that the user prefers. Each takes the next two cells of the parent's last layout,
// or of a new grid of two columns.

// Creates a tracker, a knob or a value button, as `mode` says.
MControlValue& CreateTracker(
    MControl& parent, MEditorMode mode, const MString& label, MString name, MValueHandle value);
// Like CreateTracker, for rows that have no room for a dial: it makes a tracker in place of the knob.
MControlValue& CreateValueControlByStyle(
    MControl& parent, MEditorMode mode, const MString& label, MString name, MValueHandle value);

// Creates the control for a setting, all from its description. Enumerations and switches get a switcher.
MControlValue& CreateSettingControl(MControl& parent, MEditorMode mode, std::unique_ptr<MValueSetting> value);
// The name for a setting's control: the setting's stored name, or else its label.
MString GetControlName(const MSetting& setting);
