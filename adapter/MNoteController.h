#pragma once

#include "adapter/MNoteControllerMode.h"
#include "values/MPluginParameter.h"

class MAudioPluginAutomation;
class MXMLDocument;

// Moves a parameter of the plugin with the notes that are played. Most of its settings are parameters themselves.
struct MNoteController {
    MNoteController();
    void CreateParameters(MAudioPluginAutomation& plugin, int number); // counts from 1
    void Store(const MXMLDocument& document);

    MPluginParameter enabled;
    MPluginParameter value;
    MPluginParameter maxValue;

    MString parameterName; // the ID of what it moves; empty for the plugin's first parameter
    MNoteControllerMode mode = MNoteControllerMode::Logarithmic;
    int channel = 0; // 1 to 16; 0 for all
    int note = 48;
};
