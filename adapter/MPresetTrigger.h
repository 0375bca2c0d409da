#pragma once

#include "io/xml/MXMLDocument.h"
#include "values/MPluginParameter.h"

class MAudioPluginAutomation;

// Steps through the presets: two parameters for hosts, and a MIDI controller that does the same.
class MPresetTrigger {
public:
    MPresetTrigger();
    void CreateParameters(MAudioPluginAutomation& plugin);

    // Audio thread, once a block: by how many presets to step. Each parameter asks for one when it rises above two
    // thirds, and for the next one only after it has fallen again.
    int TakeSteps();

    // The MIDI controller.
    void Store(const MXMLDocument& document);

private:
    struct Button {
        MPluginParameter parameter;
        double lastValue = 0;

        bool IsPressed();
    };

    Button previous;
    Button next;

    bool enabled = false;
    int controller = 0;
    int channel = 0; // 1 to 16; 0 for all
};
