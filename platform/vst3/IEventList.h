/*
 * Declares the list that carries a block's events, read by index from 0 to getEventCount less one
 * and extended with addEvent.
 */
#pragma once

#include "platform/vst3/Event.h"
#include "platform/vst3/FUnknown.h"

namespace Steinberg::Vst {

class IEventList : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x3A2C4214, 0x346349FE, 0xB2C4F397, 0xB9695A44);

    virtual std::int32_t getEventCount() = 0;
    virtual Result getEvent(std::int32_t index, Event& event) = 0;
    virtual Result addEvent(Event& event) = 0;

protected:
    ~IEventList() = default;
};

} // namespace Steinberg::Vst
