#pragma once

#include "gui/window/MControl.h"
#include "gui/window/MControlRef.h"
#include "values/MLive.h"

// A handle to the same record. Every change made through it has the control post onNotify.
template <typename Record>
MLive<Record> WithNotification(const MLive<Record>& live, MControl& control)
{
    return live.WithListener([announcer = MControlRef(&control)] {
        if (announcer)
            announcer->PostNotify();
    });
}
