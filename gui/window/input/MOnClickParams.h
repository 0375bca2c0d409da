/*
 * Plain data that describes one click, with null pointers until set.
 */
#pragma once

#include "values/geometry/MPoint.h"

class MControl;
class MEventProcessor;

struct MOnClickParams {
    MEventProcessor* processor = nullptr;
    MControl* sender = nullptr;
    MPoint position = {}; // in the window
};
