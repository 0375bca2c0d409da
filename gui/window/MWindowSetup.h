#pragma once

#include "core/text/MString.h"
#include "values/geometry/MPoint.h"
#include "values/geometry/MSize.h"

class MControl;

// The options with which a window is created.
struct MWindowSetup {
    MControl* owner = nullptr; // any control of the window that owns this one
    MString title = {};
    MSize size = { 1, 1 }; // at 100 %; it grows to what its controls need
    MPoint position = {};
    bool inTaskBar = false;
    // Whether a click elsewhere closes the window. Not for windows whose cancelling throws work away, stops a task or
    // hides a message.
    bool closeOnDeactivate = false;
    // Whether the window is only ever shown inside one of the host's.
    bool isAlwaysEmbedded = false;
};
