#pragma once

#include "values/MValueHandle.h"
#include "values/descriptions/MEditorMode.h"

#include <functional>

class MControl;
class MPlugin;
struct MPluginParameter;

struct MCreatedControl {
    MControl* control = nullptr; // null for the kinds that have no value
    bool needsLabel = true; // the control doesn't show the parameter's name itself
};

// Creates a child of `parent` that edits and follows one of the effect's records. It isn't added to a layout.
MCreatedControl CreateValueControl(
    MPlugin& effect, MPluginParameter& record, MControl& parent, MEditorMode mode, std::function<void()> onChange);

// The on/off value of a switch record, or of a group that has a switch.
MValueHandle CreateSwitchValue(MPluginParameter& record, std::function<void()> onChange);
