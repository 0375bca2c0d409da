#pragma once

#include "adapter/control/MMultiParameter.h"

class MAudioPluginAutomation;

// Shows and reads the value of a multiparameter: as a percentage, as the number of a bank, or in the units of its first
// target. It changes nothing. The caller holds the effect lock.
//
// The first target may be a parameter of this very multiparameter. What is asked while a question to the target is
// under way is therefore answered without the target.
class MMultiParameterTexts {
public:
    MMultiParameterTexts(const MAudioPluginAutomation& plugin, const MMultiParameter& data)
        : plugin(plugin)
        , data(data)
    {
    }

    MString FormatValue(double value) const;
    // Nothing when no value gives this text.
    std::optional<double> ParseValue(const MString& text) const;
    // For its knob: in the units of the target, this is what the target has now, whoever set it.
    MString GetValueText() const;

    // The same for a position of the first target itself, as the ends of the first link are.
    MString FormatTarget(double position) const;
    std::optional<double> ParseTarget(const MString& text) const;

private:
    bool ShowsTarget() const { return data.valueMode == MMultiParameterValueMode::ByFirstParameter && !isAsking; }
    int GetTarget() const { return data.links[0].target.index; }

    const MAudioPluginAutomation& plugin;
    const MMultiParameter& data;
    mutable bool isAsking = false;
};
