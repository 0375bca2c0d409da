#include "adapter/special/MSpecialADSR.h"

namespace {

constinit const MSettingOf<MADSR> reservedOfADSR(
    MField<&MADSR::reserved>(), { .hostName = "Reserved", .format = "{0.6}" });

MSpecialFieldGroup<MADSR> DescribeStages()
{
    MSpecialFieldGroup<MADSR> group
        = { .isInterpolated = false, .randomize = [](MADSR& adsr, double) { adsr.Randomize(); } };
    for (const MSettingOf<MADSR>& setting : MADSR::settings)
        group.fields.push_back(MSpecialField<MADSR>::Of(setting));
    group.fields.push_back(MSpecialField<MADSR>::Of(reservedOfADSR));
    return group;
}

} // namespace

MSpecialADSR::MSpecialADSR(MPlugin& effect, MSpecialNames names, MADSR first)
    : MSpecialRecord(effect, std::move(names), std::move(first), { DescribeStages() })
{
}
