#pragma once

#include "plugin/MMIDIMessage.h"
#include "values/geometry/MSize.h"

// The host, as the plugin sees it; each plugin format implements this interface. The plugin calls it with none of its
// locks held, except for GenerateMIDIEvent, which comes from the audio thread while a block is processed.
class MAudioPluginAdapter {
public:
    // The editor changed a parameter or the bypass switch: the host records it.
    virtual void SendAutomation(int index, double value) = 0;
    // Whether the host has this value of the parameter already.
    virtual bool KnowsValue(int /*index*/, double /*value*/) const { return false; }
    virtual void SendBypassAutomation(bool bypass) = 0;
    // The user has let go of the mouse: the values since it went down were one edit of each parameter.
    virtual void EndGesture() { }
    // The user has changed settings. Not all of them are parameters, so the host may not know yet that its project has
    // to be saved.
    virtual void ReportUnsavedSettings() { }
    virtual void GenerateMIDIEvent(int sampleOffset, const MMIDIMessage& message) = 0;
    // Tells the host that the latency has changed.
    virtual void ReportLatency() = 0;
    // Asks the host to resize the editor; false when it refuses.
    virtual bool ChangeEditorSize(MSize size) = 0;

protected:
    ~MAudioPluginAdapter() = default;
};
