/*
 * Walks an effect's table once, carrying the name of the current group along, and wraps the
 * automatable records that have a setting in adapters.
 */
#include "values/parameters/CreateParameters.h"

#include "core/MException.h"

using Kind = MPluginParameter::Kind;

MOwnedList<ParameterBase> CreateParameters(std::span<MPluginParameter> table, MParameterOwner& effect, int firstIndex)
{
    MOwnedList<ParameterBase> parameters;
    MString section;
    int index = firstIndex;
    for (MPluginParameter& record : table) {
        if (record.endsGroup)
            section.Clear();
        // Comes after the clearing, so a group that also ends the previous one still names its own
        // section.
        if (record.automatable && record.kind == Kind::Group)
            section = record.name;
        if (record.automatable && record.kind == Kind::Action)
            throw MException("Invalid plugin parameter type.");
        if (record.automatable && record.setting)
            parameters.Add(std::make_unique<ParameterBase>(record, index, effect, section));
        // Skipped records count too, so an index keeps pointing to its record in the table.
        ++index;
    }
    return parameters;
}
