#pragma once

#include "platform/vst3/IEditController.h"
#include "platform/vst3/IPlugView.h"
#include "platform/vst3/Reference.h"
#include <string_view>

namespace Steinberg {

// The base of all views of a plugin. A view keeps the controller that made it, since a host may release the controller
// first, and the host's frame until the host takes it back.
class PlugView : public IPlugView {
public:
    explicit PlugView(Vst::IEditController& controller)
        : controller(&controller)
    {
    }

    Result isPlatformTypeSupported(const char* type) override
    {
        return type && std::string_view(type) == "HWND" ? kResultTrue : kResultFalse;
    }
    Result onWheel(float) override { return kResultFalse; }
    // True only for a key that was really used: otherwise the host's own shortcuts stop working.
    Result onKeyDown(char16_t, std::int16_t, std::int16_t) override { return kResultFalse; }
    Result onKeyUp(char16_t, std::int16_t, std::int16_t) override { return kResultFalse; }
    Result onFocus(bool) override { return kResultFalse; }
    Result setFrame(IPlugFrame* newFrame) override
    {
        frame = newFrame;
        return kResultOk;
    }

protected:
    ~PlugView() = default;

    Reference<Vst::IEditController> controller;
    Reference<IPlugFrame> frame;
};

} // namespace Steinberg
