#pragma once

#include "values/parameters/MPluginParameter.h"

class MAudioPluginAutomation;

// Two parameters with which hosts step through the presets.
class MPresetTrigger {
public:
    MPresetTrigger();
    void CreateParameters(MAudioPluginAutomation& plugin);

    // For the audio thread, once a block: by how many presets to step. Each parameter asks for one step when it rises
    // above two thirds, and has to fall below that before the next.
    int TakeSteps();

private:
    struct Button {
        MPluginParameter parameter;
        double lastValue = 0;

        bool IsPressed();
    };

    Button previous;
    Button next;
};
