/*
 * Derives the type and group name that the adapter reports from the record's setting and
 * categories.
 */
#include "values/parameters/ParameterMainBase.h"

#include "core/text/JoinWithDash.h"

// IsInterpolated compares this result with Integer, so the order of the Type enumerators matters.
MAutomationAdapter::Type ParameterMainBase::GetType(int) const
{
    switch (record.setting->kind) {
    case MSetting::Kind::Integer:
        return Integer;
    case MSetting::Kind::Enumeration:
        return Enumeration;
    case MSetting::Kind::Switch:
        return Switch;
    // Kinds without a case above count as continuous.
    default:
        return Real;
    }
}

MString ParameterMainBase::GetGroupName(int index) const
{
    const MString category = JoinWithDash(record.category, record.subcategory);
    return JoinWithDash(JoinWithDash(MAutomationAdapter::GetGroupName(index), category), sectionName);
}
