#pragma once

#include "values/MPluginParameter.h"

class MAudioPluginAutomation;

// Moves a parameter of the plugin as a MIDI controller moves. Its settings are parameters themselves.
struct MController {
    MController();
    void CreateParameters(MAudioPluginAutomation& plugin, int number); // counts from 1

    MPluginParameter enabled;
    MPluginParameter value;
    MPluginParameter maxValue;
    MPluginParameter range;
    MPluginParameter invert;
};
