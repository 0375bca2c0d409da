#pragma once

#include "core/text/MString.h"

class MEventProcessor;
class MObject;

// Parameters of an event that carries a text.
struct MOnStringParams {
    MEventProcessor* processor = nullptr;
    MObject* sender = nullptr;
    MString text = {};
};
