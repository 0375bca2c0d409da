/*
 * Defines how a host reads, shows and moves a plugin's parameters and opens its editor. The host
 * lists parameters by index through getParameterInfo, and from then on refers to them by the id
 * found there. Values cross this interface normalized to 0 to 1, with separate calls for plain
 * values and text.
 */
#pragma once

#include "platform/FixedText.h"
#include "platform/vst3/IPluginBase.h"

namespace Steinberg {
class IBStream;
class IPlugView;
} // namespace Steinberg

namespace Steinberg::Vst {

class IComponentHandler;

using String128 = FixedText<char16_t, 128>;

struct ParameterInfo {
    // The flags combine: 0x10001 is a bypass parameter that can be automated.
    enum Flags : std::int32_t {
        kCanAutomate = 1,
        kIsReadOnly = 2,
        kIsBypass = 0x10000, // At most one parameter of a plugin has this flag.
    };

    std::uint32_t id;
    String128 title;
    String128 shortTitle;
    String128 units;
    // With 3 steps the four normalized values are 0, 1/3, 2/3 and 1.
    std::int32_t stepCount; // 0: continuous, 1: switch, n: n + 1 values.
    double defaultNormalizedValue;
    std::int32_t unitId;
    std::int32_t flags;
};
// The id and three texts take 4 + 3 * 256 = 772 bytes. stepCount brings that to 776, a multiple of
// 8, so the double needs no padding.
static_assert(sizeof(ParameterInfo) == 792);

class IEditController : public IPluginBase {
public:
    using Extends = IPluginBase;
    static constexpr Uid iid = MakeUid(0xDCD7BBE3, 0x7742448D, 0xA874AACC, 0x979C759E);

    // Receives the processor's state, so that the controller can show the same values; setState
    // takes the controller's own.
    virtual Result setComponentState(IBStream* stream) = 0;
    virtual Result setState(IBStream* stream) = 0;
    virtual Result getState(IBStream* stream) = 0;
    virtual std::int32_t getParameterCount() = 0;
    virtual Result getParameterInfo(std::int32_t index, ParameterInfo& info) = 0;
    virtual Result getParamStringByValue(std::uint32_t id, double normalizedValue, String128& text) = 0;
    virtual Result getParamValueByString(std::uint32_t id, const char16_t* text, double& normalizedValue) = 0;
    virtual double normalizedParamToPlain(std::uint32_t id, double normalizedValue) = 0;
    virtual double plainParamToNormalized(std::uint32_t id, double plainValue) = 0;
    virtual double getParamNormalized(std::uint32_t id) = 0;
    virtual Result setParamNormalized(std::uint32_t id, double value) = 0;
    virtual Result setComponentHandler(IComponentHandler* handler) = 0;
    virtual IPlugView* createView(const char* name) = 0;

protected:
    ~IEditController() = default;
};

} // namespace Steinberg::Vst
