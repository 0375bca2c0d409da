#pragma once

#include "values/MPluginParameter.h"

class MAudioPluginAutomation;

// Moves a parameter of the plugin with the notes that are played. Its settings are parameters themselves.
struct MNoteController {
    MNoteController();
    void CreateParameters(MAudioPluginAutomation& plugin, int number); // counts from 1

    MPluginParameter enabled;
    MPluginParameter value;
    MPluginParameter maxValue;
};
