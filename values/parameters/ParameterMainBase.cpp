#include "values/parameters/ParameterMainBase.h"

#include "core/text/JoinWithDash.h"

MAutomationAdapter::Type ParameterMainBase::GetType(int) const
{
    switch (record.kind) {
    case MPluginParameter::Kind::Integer:
        return Integer;
    case MPluginParameter::Kind::Enumeration:
        return Enumeration;
    case MPluginParameter::Kind::Switch:
    case MPluginParameter::Kind::Group:
        return Switch;
    default:
        return Real;
    }
}

MString ParameterMainBase::GetGroupName(int index) const
{
    const MString category = JoinWithDash(record.category, record.subcategory);
    return JoinWithDash(JoinWithDash(MAutomationAdapter::GetGroupName(index), category), sectionName);
}
