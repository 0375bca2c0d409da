#pragma once

#include "io/xml/MXMLDocument.h"
#include "values/MPluginParameter.h"

class MAudioPluginAutomation;

// One knob for several parameters of the plugin. Hosts automate the knob, and how far it moves the first four of them.
struct MMultiParameter {
    // What the knob does to one parameter.
    struct Link {
        Link();
        void Store(const MXMLDocument& document);

        MPluginParameter value;
        MPluginParameter maxValue;
        MPluginParameter range;
    };
    static constexpr int automatedLinks = 4;

    MMultiParameter();
    void CreateParameters(MAudioPluginAutomation& plugin, int number); // counts from 1
    // As the child of that name. A knob that moves nothing has none, and is at its defaults.
    void Store(const MXMLDocument& document, const MString& name);

    MPluginParameter value;
    MPluginParameter switchTime; // seconds
    Link links[automatedLinks];

private:
    void StoreParameters(const MXMLDocument& document);

    bool isUsed = false;
    MXMLElement settings; // all of them as they were loaded, so that no document loses what isn't a parameter
};
