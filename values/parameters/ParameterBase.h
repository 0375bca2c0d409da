/*
 * Ties a table record to its effect: the inherited queries read the record, and StoreValue also
 * reports changes to the effect.
 */
#pragma once

#include "values/parameters/MParameterOwner.h"
#include "values/parameters/ParameterMainBase.h"

// A parameter from the table of an effect.
class ParameterBase : public ParameterMainBase {
public:
    ParameterBase(MPluginParameter& record, int recordIndex, MParameterOwner& effect, MString sectionName = {})
        : ParameterMainBase(record, std::move(sectionName))
        , recordIndex(recordIndex)
        , effect(effect)
    {
    }

    int GetRecordIndex() const { return recordIndex; }
    void Randomize(double amount) override { record.Randomize(amount); }

protected:
    void StoreValue(int index, double value, bool silent) override;

private:
    // Identifies the record to OnParameterChange; the index passed to StoreValue is ignored.
    const int recordIndex;
    // Held by reference, so the effect must outlive this parameter.
    MParameterOwner& effect;
};
