#pragma once

#include "core/MChangeCount.h"
#include "core/threads/MLocker.h"
#include "values/descriptions/MSettingOf.h"
#include "values/parameters/MAutomationAdapter.h"

#include <functional>

// A setting of a multiparameter or a controller as a parameter that hosts automate. The record is looked up for each
// access, under the lock, because a load replaces it.
class MSettingParameter : public MAutomationAdapter {
public:
    // Objects that all these parameters share, and that outlive them.
    struct Context {
        MSynchronizer& lock;
        MChangeCount& changeCount;
    };

    template <typename Record, typename Find>
    MSettingParameter(const Context& context, const MString& name, const MSettingOf<Record>& setting, Find find)
        : context(context)
        , setting(setting)
        , name(name)
        , get([&setting, find] { return setting.GetPosition(find()); })
        , set([&setting, find](double position) { setting.SetPosition(find(), position); })
    {
    }

    double GetValue(int) const override;
    double GetDefaultValue(int) const override { return setting.PositionOf(setting.defaultValue); }
    Type GetType(int) const override { return setting.kind == MSetting::Kind::Switch ? Switch : Real; }
    MString GetName(int) const override { return name; }
    MString GetValueText(int) const override { return GetValueTextFrom01(0, GetValue(0)); }
    MString GetValueTextFrom01(int, double value) const override { return setting.GetText(setting.ValueAt(value)); }
    std::optional<double> ParseText(int, const MString& text) const override;
    bool IsRandomizable() const override { return isRandomizable; }

    bool isRandomizable = true;

protected:
    void StoreValue(int, double value, bool silent) override;

    const Context context;

private:
    const MSetting& setting;
    const MString name;
    const std::function<double()> get;
    const std::function<void(double)> set;
};
