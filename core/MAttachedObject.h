#pragma once

#include "core/MObject.h"
#include "core/MOwnedPointer.h"
#include "core/text/MString.h"

// What the items of trees and lists have in common: their text, and an object that belongs to the item.
struct MAttachedObject {
    MString caption;
    MOwnedPointer<MObject> object;
};
