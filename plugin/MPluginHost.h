#pragma once

#include "core/MObject.h"

// What an effect asks of whoever hosts it. It is answered on the thread that asks.
class MPluginHost : public MObject {
public:
    // The effect has changed its records itself: any of them, or this one.
    virtual void RefreshParameters() = 0;
    virtual void OnParameterChanged(int index) = 0;
};
