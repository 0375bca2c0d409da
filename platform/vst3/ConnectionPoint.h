#pragma once

#include "platform/vst3/IConnectionPoint.h"
#include "platform/vst3/Reference.h"

namespace Steinberg::Vst {

// Keeps the other side for as long as the two are connected. A combined object must not offer this: hosts would connect
// it to itself, and it would never end.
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
