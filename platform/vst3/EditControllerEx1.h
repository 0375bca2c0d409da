/*
 * Declares a base for edit controllers that stores the parameters and implements most of
 * IEditController on top of them. A derived class calls AddParameter while it initializes, and the
 * host then reads and moves the values by id. Saving and loading state stay abstract, so a derived
 * class has to supply them.
 */
#pragma once

#include "platform/vst3/IComponentHandler.h"
#include "platform/vst3/IEditController.h"
#include "platform/vst3/PluginBase.h"
#include "platform/vst3/Reference.h"
#include <string_view>
#include <vector>

namespace Steinberg::Vst {

// The controlling side of a plugin: keeps its parameters and answers what a host asks about them. Parameters are added
// in initialize; terminate removes them all.
class EditControllerEx1 : public PluginBase<IEditController> {
public:
    Result terminate() override;

    Result setComponentState(IBStream*) override { return kNotImplemented; }
    std::int32_t getParameterCount() override { return static_cast<std::int32_t>(parameters.size()); }
    // The index is the position in the order of adding, from 0 to the count less one; it is not
    // the id.
    Result getParameterInfo(std::int32_t index, ParameterInfo& info) override;
    Result getParamStringByValue(std::uint32_t id, double normalizedValue, String128& text) override;
    Result getParamValueByString(std::uint32_t id, const char16_t* text, double& normalizedValue) override;
    // Plain and normalized values are the same here. A derived class with real units has to
    // override both conversions together, or they stop being inverses.
    double normalizedParamToPlain(std::uint32_t, double normalizedValue) override { return normalizedValue; }
    double plainParamToNormalized(std::uint32_t, double plainValue) override { return plainValue; }
    double getParamNormalized(std::uint32_t id) override;
    Result setParamNormalized(std::uint32_t id, double value) override;
    Result setComponentHandler(IComponentHandler* handler) override;
    // Null tells the host that there is no editor; a controller with a view overrides this.
    IPlugView* createView(const char*) override { return nullptr; }

protected:
    ~EditControllerEx1() = default;

    void AddParameter(std::u16string_view title, std::u16string_view units, std::int32_t stepCount, double defaultValue,
        std::int32_t flags, std::uint32_t id);

    // Empty until the host sets a handler and again after terminate, so check it before use.
    Reference<IComponentHandler> componentHandler;

private:
    struct Parameter {
        ParameterInfo info;
        double value;
    };

    Parameter* Find(std::uint32_t id);

    std::vector<Parameter> parameters;
};

} // namespace Steinberg::Vst
