#pragma once

#include "platform/vst3/IPluginBase.h"
#include <utility>

namespace Steinberg {

// Refuses a second initialize without terminate: some hosts send one through each interface of the same object.
template <typename Interface>
class PluginBase : public Interface {
public:
    Result initialize(FUnknown* /*hostContext*/) override
    {
        return std::exchange(initialized, true) ? kResultFalse : kResultOk;
    }

    Result terminate() override
    {
        initialized = false;
        return kResultOk;
    }

protected:
    ~PluginBase() = default;

private:
    bool initialized = false;
};

} // namespace Steinberg
