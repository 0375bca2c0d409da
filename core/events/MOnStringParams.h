#pragma once

#include "core/text/MString.h"

class MEventProcessor;
class MObject;

// "This is my text."
struct MOnStringParams {
    MEventProcessor* processor = nullptr;
    MObject* sender = nullptr;
    MString text = {};
};
