#pragma once

#include "core/MObject.h"

// What an effect asks of whoever hosts it. It is answered on the thread that asks.
class MPluginHost : public MObject {
public:
    // The effect has changed its records itself: any of them, or this one.
    virtual void RefreshParameters() = 0;
    virtual void OnParameterChanged(int index) = 0;

    // Before and after it replaces the temporary tables of its description. It holds its lock from one to the other.
    virtual void DestroyTemporaryAutomationAdapters() = 0;
    virtual void RebuildTemporaryAutomationAdapters() = 0;
    // The objects behind its temporary parameters are other ones now.
    virtual void RefreshAutomationAdapters() = 0;
};
