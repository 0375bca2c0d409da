#pragma once

#include "platform/vst3/FUnknown.h"

namespace Steinberg::Vst {

// Tells which parameter a MIDI controller moves. Beyond the 128 controllers there are two more numbers.
class IMidiMapping : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0xDF0FF9F7, 0x49B74669, 0xB63AB732, 0x7ADBF5E5);

    enum ControllerNumbers : std::int16_t { kAfterTouch = 128, kPitchBend = 129, kCountCtrlNumber = 130 };

    virtual Result getMidiControllerAssignment(
        std::int32_t busIndex, std::int16_t channel, std::int16_t controller, std::uint32_t& id)
        = 0;

protected:
    ~IMidiMapping() = default;
};

} // namespace Steinberg::Vst
