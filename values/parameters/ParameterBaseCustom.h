#pragma once

#include "values/parameters/ParameterMainBase.h"

// A parameter whose record belongs to no effect: a setting of the plugin itself, which reads the record when it needs it.
class ParameterBaseCustom final : public ParameterMainBase {
public:
    explicit ParameterBaseCustom(MPluginParameter& record)
        : ParameterMainBase(record)
    {
    }

protected:
    void StoreValue(int /*index*/, double value, bool /*silent*/) override { record.SetPosition(value); }
};
