/*
 * Defines how parameter changes travel with a block of audio. An IParameterChanges holds one queue
 * per changed parameter, and each queue holds points of a sample offset and a normalized value.
 */
#pragma once

#include "platform/vst3/FUnknown.h"

namespace Steinberg::Vst {

// The changes of one parameter during a block, in order of time.
class IParamValueQueue : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x01263A18, 0xED074F6F, 0x98C9D356, 0x4686F9BA);

    virtual std::uint32_t getParameterId() = 0;
    virtual std::int32_t getPointCount() = 0;
    // The offset counts samples from the start of the block, so a point can take effect in the
    // middle of it.
    virtual Result getPoint(std::int32_t index, std::int32_t& sampleOffset, double& value) = 0;
    virtual Result addPoint(std::int32_t sampleOffset, double value, std::int32_t& index) = 0;

protected:
    ~IParamValueQueue() = default;
};

class IParameterChanges : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0xA4779663, 0x0BB64A56, 0xB44384A8, 0x466FEB9D);

    virtual std::int32_t getParameterCount() = 0;
    // The list keeps ownership of the queue: the caller gets no reference to release and must not
    // keep the pointer after the block.
    virtual IParamValueQueue* getParameterData(std::int32_t index) = 0;
    virtual IParamValueQueue* addParameterData(const std::uint32_t& id, std::int32_t& index) = 0;

protected:
    ~IParameterChanges() = default;
};

} // namespace Steinberg::Vst
