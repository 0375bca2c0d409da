#pragma once

#include "values/parameters/MAutomationAdapter.h"
#include "values/parameters/MPluginParameter.h"

// The automation adapter for one parameter record. Subclasses decide who is notified of a change.
class ParameterMainBase : public MAutomationAdapter {
public:
    double GetValue(int) const override { return record.GetPosition(); }
    double GetDefaultValue(int) const override { return record.GetDefaultPosition(); }
    Type GetType(int index) const override;

    MString GetName(int) const override { return record.name; }
    // Joins the adapter's group name, the record's category and the section of the effect's table.
    MString GetGroupName(int index) const override;

    MString GetValueText(int) const override { return record.GetValueText(); }
    MString GetValueTextFrom01(int, double value) const override { return record.GetValueTextAt(value); }
    std::optional<double> ParseText(int, const MString& text) const override { return record.ParseText(text); }

    bool IsInterpolated(int index) const override { return record.interpolated && GetType(index) <= Integer; }
    void SetInterpolating(int, bool on) override { record.SetInterpolating(on); }
    void SetRampValue(int, double value) override { record.SetRampPosition(value); }

    bool IsRandomizable() const override { return record.randomizable; }

protected:
    explicit ParameterMainBase(MPluginParameter& record, MString sectionName = {})
        : record(record)
        , sectionName(std::move(sectionName))
    {
    }

    MPluginParameter& record;

private:
    MString sectionName;
};
