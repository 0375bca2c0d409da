#pragma once

#include "adapter/MRangeMode.h"
#include "values/MPluginParameter.h"

class MAudioPluginAutomation;
class MXMLDocument;

// Moves a parameter of the plugin as a MIDI controller moves. Most of its settings are parameters themselves.
struct MController {
    MController();
    void CreateParameters(MAudioPluginAutomation& plugin, int number); // counts from 1
    void Store(const MXMLDocument& document);

    MPluginParameter enabled;
    MPluginParameter value;
    MPluginParameter maxValue;
    MPluginParameter range;
    MPluginParameter invert;

    MString parameterName; // the ID of what it moves; empty for the plugin's first parameter
    MRangeMode rangeMode = MRangeMode::Interval;
    int channel = 0; // 1 to 16; 0 for all
    int controller = 1; // above 127 other messages follow
};
