#pragma once

#include "values/MParameterOwner.h"
#include "values/ParameterMainBase.h"

// Shows the parameters of an effect's table in its editor.
class MParameterPanel {
public:
    virtual void UpdateParameterControl(int index) = 0;

protected:
    ~MParameterPanel() = default;
};

// A parameter from the table of an effect.
class ParameterBase : public ParameterMainBase {
public:
    // `panel` is where the panel stands while an editor is open.
    ParameterBase(MPluginParameter& record, int recordIndex, MParameterOwner& effect, MParameterPanel* const& panel,
        MString sectionName = {})
        : ParameterMainBase(record, std::move(sectionName))
        , recordIndex(recordIndex)
        , effect(effect)
        , panel(panel)
    {
    }

    void UpdateEditor() override;
    void Randomize(double amount) override { record.Randomize(amount); }

protected:
    void StoreValue(int index, double value, bool silent) override;

private:
    const int recordIndex;
    MParameterOwner& effect;
    MParameterPanel* const& panel;
};
