#include "values/parameters/CreateParameters.h"

#include "core/MException.h"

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
    case Kind::Action:
        throw MException("Invalid plugin parameter type.");
    default:
        return false;
    }
}

} // namespace

MOwnedList<ParameterBase> CreateParameters(
    std::span<MPluginParameter> table, MParameterOwner& effect, int firstIndex)
{
    MOwnedList<ParameterBase> parameters;
    MString section;
    int index = firstIndex;
    for (MPluginParameter& record : table) {
        if (record.endsGroup)
            section.Clear();
        if (record.automatable && record.kind == Kind::Group)
            section = record.name;
        if (record.automatable && HasValue(record))
            parameters.Add(std::make_unique<ParameterBase>(record, index, effect, section));
        ++index;
    }
    return parameters;
}
