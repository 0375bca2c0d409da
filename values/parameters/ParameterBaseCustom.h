#pragma once

#include "values/parameters/ParameterMainBase.h"

#include <functional>

// A parameter whose record belongs to no effect: a setting of the plugin itself.
class ParameterBaseCustom : public ParameterMainBase {
public:
    explicit ParameterBaseCustom(MPluginParameter& record)
        : ParameterMainBase(record)
    {
    }

    void UpdateEditor() override;

    // At once, on the thread of the change, and also after silent ones.
    std::function<void()> onChangeNow;
    // On the window thread, soon after the change.
    std::function<void()> onChange;

protected:
    void StoreValue(int index, double value, bool silent) override;
};
