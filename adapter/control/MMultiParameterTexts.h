#pragma once

#include "adapter/control/MMultiParameter.h"

class MAudioPluginAutomation;

// Shows and reads the value of a multiparameter: as a percentage, as the number of a bank, or in the units of its first
// target. It changes nothing. The caller holds the effect lock.
//
// The first target may be a parameter of this very multiparameter. To avoid recursion, a call made while the target is
// being asked is answered without the target.
class MMultiParameterTexts {
public:
    MMultiParameterTexts(const MAudioPluginAutomation& plugin, const MMultiParameter& data)
        : plugin(plugin)
        , data(data)
    {
    }

    MString FormatValue(double value) const;
    // The value that a text stands for; nothing when there is none.
    std::optional<double> ParseValue(const MString& text) const;
    // The text for the multiparameter's knob. In the target's units it is the target's current value, whoever set that.
    MString GetValueText() const;

    // Format and parse a position of the first target itself, such as an end of the first link.
    MString FormatTarget(double position) const;
    std::optional<double> ParseTarget(const MString& text) const;

private:
    bool ShowsTarget() const
    {
        return data.valueMode == MMultiParameterValueMode::ByFirstParameter && !isAsking && GetTarget() >= 0;
    }
    int GetTarget() const { return data.links[0].target.index; }
    std::optional<double> FindValue(std::optional<double> target) const;

    const MAudioPluginAutomation& plugin;
    const MMultiParameter& data;
    mutable bool isAsking = false;
};
