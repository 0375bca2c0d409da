#pragma once

#include "platform/vst3/FUnknown.h"

namespace Steinberg::Vst {

enum RestartFlags : std::int32_t {
    kReloadComponent = 1,
    kIoChanged = 2,
    kParamValuesChanged = 4,
    kLatencyChanged = 8,
    kParamTitlesChanged = 0x10,
};

// The host's side of the edit controller; to be called on the GUI thread only.
class IComponentHandler : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x93A0BEA3, 0x0BD045DB, 0x8E890B0C, 0xC1E46AC6);

    virtual Result beginEdit(std::uint32_t id) = 0;
    virtual Result performEdit(std::uint32_t id, double normalizedValue) = 0;
    virtual Result endEdit(std::uint32_t id) = 0;
    virtual Result restartComponent(std::int32_t flags) = 0;

protected:
    ~IComponentHandler() = default;
};

// An extension of the component handler that not every host has.
class IComponentHandler2 : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0xF040B4B3, 0xA36045EC, 0xABCDC045, 0xB4D5A2CC);

    virtual Result setDirty(bool isDirty) = 0;
    virtual Result requestOpenEditor(const char* name) = 0;
    virtual Result startGroupEdit() = 0;
    virtual Result finishGroupEdit() = 0;

protected:
    ~IComponentHandler2() = default;
};

} // namespace Steinberg::Vst
