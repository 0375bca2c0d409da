/*
 * Defines the processor's side towards the host: its buses, its activation and its saved state.
 * The host counts the buses for a media type and direction, asks about each by index, and
 * activates the ones it uses before it activates the component. The structures are filled in by
 * address, so their layout must stay as it is.
 */
#pragma once

#include "platform/FixedText.h"
#include "platform/vst3/IPluginBase.h"

namespace Steinberg {
class IBStream;
}

namespace Steinberg::Vst {

enum MediaType : std::int32_t { kAudio, kEvent };
enum BusDirection : std::int32_t { kInput, kOutput };
enum BusType : std::int32_t { kMain, kAux };

struct BusInfo {
    // A bus with this flag is expected to be on by default; the host still switches it with
    // activateBus.
    enum Flags : std::uint32_t { kDefaultActive = 1 };

    std::int32_t mediaType;
    std::int32_t direction;
    std::int32_t channelCount;
    FixedText<char16_t, 128> name;
    std::int32_t busType;
    std::uint32_t flags;
};
// Three numbers, 128 UTF-16 units and two more numbers: 12 + 256 + 8 = 276, with no padding.
static_assert(sizeof(BusInfo) == 276);

struct RoutingInfo {
    std::int32_t mediaType;
    std::int32_t busIndex;
    std::int32_t channel;
};
static_assert(sizeof(RoutingInfo) == 12);

class IComponent : public IPluginBase {
public:
    using Extends = IPluginBase;
    static constexpr Uid iid = MakeUid(0xE831FF31, 0xF2D54301, 0x928EBBEE, 0x25697802);

    // Names the class that the host should create as the edit controller when that is a separate
    // object.
    virtual Result getControllerClassId(Uid& classId) = 0;
    virtual Result setIoMode(std::int32_t mode) = 0;
    virtual std::int32_t getBusCount(std::int32_t mediaType, std::int32_t direction) = 0;
    virtual Result getBusInfo(std::int32_t mediaType, std::int32_t direction, std::int32_t index, BusInfo& info) = 0;
    virtual Result getRoutingInfo(const RoutingInfo& input, RoutingInfo& output) = 0;
    virtual Result activateBus(std::int32_t mediaType, std::int32_t direction, std::int32_t index, bool on) = 0;
    virtual Result setActive(bool on) = 0;
    // Declared exactly as in IEditController, which lets CombinedEffect override both with one
    // function. Changing just one of the two breaks that.
    virtual Result setState(IBStream* stream) = 0;
    virtual Result getState(IBStream* stream) = 0;

protected:
    ~IComponent() = default;
};

} // namespace Steinberg::Vst
