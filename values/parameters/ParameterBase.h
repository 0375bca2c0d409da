#pragma once

#include "values/parameters/MParameterOwner.h"
#include "values/parameters/MParameterPanel.h"
#include "values/parameters/ParameterMainBase.h"

// A parameter from the table of an effect.
class ParameterBase : public ParameterMainBase {
public:
    // `panel` refers to the pointer that holds the editor's parameter panel, which is null while no editor is open.
    ParameterBase(MPluginParameter& record, int recordIndex, MParameterOwner& effect, MParameterPanel* const& panel,
        MString sectionName = {})
        : ParameterMainBase(record, std::move(sectionName))
        , recordIndex(recordIndex)
        , effect(effect)
        , panel(panel)
    {
    }

    int GetRecordIndex() const { return recordIndex; }
    void UpdateEditor() override;
    void Randomize(double amount) override { record.Randomize(amount); }

protected:
    void StoreValue(int index, double value, bool silent) override;

private:
    const int recordIndex;
    MParameterOwner& effect;
    MParameterPanel* const& panel;
};
