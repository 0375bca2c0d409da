#pragma once

#include "platform/vst3/IConnectionPoint.h"
#include "platform/vst3/Reference.h"

namespace Steinberg::Vst {

// Holds a reference to the peer while the two are connected. A combined processor and controller must not offer this
// interface: hosts would connect it to itself, and it would never be released.
class ConnectionPoint : public IConnectionPoint {
public:
    Result connect(IConnectionPoint* other) override
    {
        if (!other)
            return kInvalidArgument;
        if (peer)
            return kResultFalse;
        peer = other;
        return kResultOk;
    }

    Result disconnect(IConnectionPoint* other) override
    {
        if (!peer || other != peer.get())
            return kResultFalse;
        peer = {};
        return kResultOk;
    }

    Result notify(IMessage* message) override { return message ? kResultFalse : kInvalidArgument; }

protected:
    ~ConnectionPoint() = default;

    Reference<IConnectionPoint> peer;
};

} // namespace Steinberg::Vst
