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

    // Called at once on the thread that makes a change, also a silent one.
    std::function<void()> onChangeNow;
    // Called on the GUI thread soon after a change.
    std::function<void()> onChange;

protected:
    void StoreValue(int index, double value, bool silent) override;
};
