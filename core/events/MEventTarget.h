#pragma once

#include "core/MObject.h"

#include <vector>

class MEventBase;

// Whatever can receive events. It knows the events that it is connected to, and leaves them when it dies.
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

    std::vector<MEventBase*> events; // each one once
};
