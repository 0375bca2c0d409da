#pragma once

#include "platform/vst3/IPluginFactory.h"
#include <vector>

namespace Steinberg {

// Tells a host which classes the library has, and makes their objects.
class CPluginFactory : public IPluginFactory3 {
public:
    // Makes an object with one reference, which passes to the caller; null when that failed.
    using Create = FUnknown* (*)();

    explicit CPluginFactory(const PFactoryInfo& info);

    void RegisterClass(const PClassInfo2& info, Create create) { classes.push_back({ info, create }); }

    Result getFactoryInfo(PFactoryInfo& info) override;
    std::int32_t countClasses() override { return static_cast<std::int32_t>(classes.size()); }
    Result getClassInfo(std::int32_t index, PClassInfo& info) override;
    Result getClassInfo2(std::int32_t index, PClassInfo2& info) override;
    Result getClassInfoUnicode(std::int32_t index, PClassInfoW& info) override;
    Result createInstance(const Uid& classId, const Uid& interfaceId, void** object) override;
    Result setHostContext(FUnknown*) override { return kNotImplemented; }

protected:
    ~CPluginFactory() = default;

private:
    struct Class {
        PClassInfo2 info;
        Create create;
    };

    bool Has(std::int32_t index) const { return index >= 0 && index < static_cast<std::int32_t>(classes.size()); }

    PFactoryInfo factoryInfo;
    std::vector<Class> classes;
};

} // namespace Steinberg
