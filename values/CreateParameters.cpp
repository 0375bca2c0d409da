/*
 * Makes the list of parameters from a plugin's table, leaving out records that aren't automatable
 * or hold no value. A group counts as a parameter when it has a value itself.
 */
#include "values/CreateParameters.h"

using Kind = MPluginParameter::Kind;

namespace {

bool HasValue(const MPluginParameter& record)
{
    switch (record.kind) {
    case Kind::Real:
    case Kind::Integer:
    case Kind::Enumeration:
    case Kind::Switch:
        return true;
    case Kind::Group:
        return record.group.value;
    default:
        return false;
    }
}

} // namespace

MOwnedList<ParameterBase> CreateParameters(
    std::span<MPluginParameter> table, MParameterOwner& effect, MParameterPanel* const& panel)
{
    MOwnedList<ParameterBase> parameters;
    MString section;
    int index = 0;
    for (MPluginParameter& record : table) {
        // Cleared before a new name is set, so a record that ends one group and starts another
        // belongs to its own.
        if (record.endsGroup)
            section.Clear();
        if (record.automatable && record.kind == Kind::Group)
            section = record.name;
        if (record.automatable && HasValue(record))
            parameters.Add(std::make_unique<ParameterBase>(record, index, effect, panel, section));
        // Skipped records count too, so a parameter's index remains its place in the table.
        ++index;
    }
    return parameters;
}
