#pragma once

#include "values/MValueHandle.h"
#include "values/descriptions/MEditorMode.h"

#include <functional>

class MControl;
class MPlugin;
struct MPluginParameter;

struct MCreatedControl {
    MControl* control = nullptr; // null for the kinds that have no value
    bool needsLabel = true; // it doesn't show the parameter's name itself
};

// A child of the parent that edits one of the effect's records and follows it. No layout has it yet.
MCreatedControl CreateValueControl(
    MPlugin& effect, MPluginParameter& record, MControl& parent, MEditorMode mode, std::function<void()> onChange);

// The switch of a record that is one, or of a group that has one.
MValueHandle CreateSwitchValue(MPluginParameter& record, std::function<void()> onChange);
