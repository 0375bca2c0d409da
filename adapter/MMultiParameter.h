#pragma once

#include "values/MPluginParameter.h"

class MAudioPluginAutomation;

// One knob for several parameters of the plugin. Hosts automate the knob, and how far it moves the first four of them.
struct MMultiParameter {
    // What the knob does to one parameter.
    struct Link {
        Link();

        MPluginParameter value;
        MPluginParameter maxValue;
        MPluginParameter range;
    };
    static constexpr int automatedLinks = 4;

    MMultiParameter();
    void CreateParameters(MAudioPluginAutomation& plugin, int number); // counts from 1

    MPluginParameter value;
    MPluginParameter switchTime; // seconds
    Link links[automatedLinks];
};
