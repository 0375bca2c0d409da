#pragma once

#include "core/MObject.h"

// The services that an effect asks of whoever hosts it. Requests are answered on the thread that asks.
class MPluginHost : public MObject {
public:
    // The effect calls this when it has rebuilt its filters. It holds its lock, and may be on the audio thread.
    virtual void OnRebuilt() { }

    // The effect calls this when it has changed a parameter itself; -1 stands for all.
    virtual void OnParameterChanged(int index) = 0;

    // The effect calls the first before and the second after replacing the temporary tables of its description, and
    // holds its lock from one call to the other.
    virtual void DestroyTemporaryAutomationAdapters() = 0;
    virtual void RebuildTemporaryAutomationAdapters() = 0;

    // For hosts whose editors don't look for changes by themselves: the effect has loaded a group of its parameters, or
    // has replaced the objects behind the temporary ones.
    virtual void RefreshParameters() { }
    virtual void RefreshAutomationAdapters() { }
};
