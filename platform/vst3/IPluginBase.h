/*
 * Declares the start and end of a plugin object's life, shared by component and controller:
 * initialize comes before other use, terminate before the last release.
 */
#pragma once

#include "platform/vst3/FUnknown.h"

namespace Steinberg {

class IPluginBase : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x22888DDB, 0x156E45AE, 0x8358B348, 0x08190625);

    virtual Result initialize(FUnknown* hostContext) = 0;
    virtual Result terminate() = 0;

protected:
    ~IPluginBase() = default;
};

} // namespace Steinberg
