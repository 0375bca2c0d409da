#pragma once

#include "platform/vst3/FUnknown.h"

namespace Steinberg::Vst {

class IMessage;

// Joins a processor and an edit controller that are separate objects.
class IConnectionPoint : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x70A4156F, 0x6E6E4026, 0x989148BF, 0xAA60D8D1);

    virtual Result connect(IConnectionPoint* other) = 0;
    virtual Result disconnect(IConnectionPoint* other) = 0;
    virtual Result notify(IMessage* message) = 0;

protected:
    ~IConnectionPoint() = default;
};

} // namespace Steinberg::Vst
