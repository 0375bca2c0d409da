#pragma once

#include "platform/vst3/AudioEffect.h"
#include "platform/vst3/EditControllerEx1.h"

namespace Steinberg::Vst {

// Processor and edit controller in one object. Hosts initialize and terminate it through either interface, and each
// time both halves have to follow.
class CombinedEffect : public AudioEffect, public EditControllerEx1 {
public:
    Result initialize(FUnknown* hostContext) override
    {
        const Result result = AudioEffect::initialize(hostContext);
        return result == kResultOk ? EditControllerEx1::initialize(hostContext) : result;
    }

    Result terminate() override
    {
        EditControllerEx1::terminate();
        return AudioEffect::terminate();
    }

    // IComponent and IEditController both declare these two; one implementation serves both.
    Result setState(IBStream* stream) override = 0;
    Result getState(IBStream* stream) override = 0;

protected:
    ~CombinedEffect() = default;
};

} // namespace Steinberg::Vst
