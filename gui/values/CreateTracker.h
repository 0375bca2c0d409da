#pragma once

#include "gui/values/MControlValue.h"
#include "values/MValueSetting.h"
#include "values/descriptions/MEditorMode.h"

// Labelled value controls of the kind that the user prefers. Each takes the next two cells of the parent's last layout,
// or of a new grid of two columns.

// A tracker, a knob or a value button.
MControlValue& CreateTracker(
    MControl& parent, MEditorMode mode, const MString& label, MString name, MValueHandle value);
// For rows that have no room for a dial: a tracker in place of the knob.
MControlValue& CreateValueControlByStyle(
    MControl& parent, MEditorMode mode, const MString& label, MString name, MValueHandle value);

// Name, label, range, default, text and help are the description's. Enumerations and switches get a switcher.
MControlValue& CreateSettingControl(MControl& parent, MEditorMode mode, std::unique_ptr<MValueSetting> value);
// What the control of a setting is called: by its stored name, or else by its label.
MString GetControlName(const MSetting& setting);
