#pragma once

#include "core/MObject.h"

#include <vector>

class MEventBase;

// The base of everything that receives events. It disconnects from all its events when it is destroyed.
class MEventTarget : public MObject {
public:
    MEventTarget() = default;
    ~MEventTarget() override;

    // A copy is another receiver: connections stay with the original.
    MEventTarget(const MEventTarget&)
        : MObject()
    {
    }
    MEventTarget& operator=(const MEventTarget&) { return *this; }

private:
    friend class MEventBase;

    std::vector<MEventBase*> events; // without duplicates
};
