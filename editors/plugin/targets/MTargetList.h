#pragma once

#include "gui/lists/MRecordList.h"
#include "plugin/MAudioPluginAutomation.h"

// The links of a multiparameter, or the MIDI or note controllers, listed by the names of the parameters that they move.
template <typename Records>
class MTargetList final : public MRecordList<Records> {
public:
    MTargetList(MControl* parent, MString name, const MAudioPluginAutomation& plugin, MLive<Records> liveRecords)
        : MRecordList<Records>(parent, std::move(name), std::move(liveRecords),
            [&plugin](const auto& record) { return plugin.GetParameterID(record.target.index); })
    {
    }
};
