#pragma once

#include "core/MObject.h"
#include "core/MOwnedPointer.h"
#include "core/text/MString.h"

// The base of the items of trees and lists: a text, and an object that belongs to the item.
struct MAttachedObject {
    MString caption;
    MOwnedPointer<MObject> object;
};
