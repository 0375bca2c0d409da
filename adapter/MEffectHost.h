#pragma once

#include "plugin/MPlugin.h"
#include "values/parameters/ParameterBase.h"

#include <vector>

class MAudioPlugin;
class MParameterControl;

// The effect's link to its plugin: it makes the effect's parameters known to hosts, and answers the effect's requests.
class MEffectHost final : public MPluginHost {
public:
    MEffectHost(MAudioPlugin& plugin, MPlugin& effect, MParameterControl& control);

    // Call these before the plugin numbers its parameters. Create the temporary ones last: every rebuild appends them
    // there too.
    void CreateFixedParameters();
    void CreateTemporaryParameters();

    void OnParameterChanged(int index) override;
    void DestroyTemporaryAutomationAdapters() override;
    void RebuildTemporaryAutomationAdapters() override;

private:
    enum class Life { Fixed, Temporary };
    void Create(std::span<MPluginParameter> records, std::span<MPluginAutomationGroup> groups, Life life);

    MAudioPlugin& plugin;
    MPlugin& effect;
    MParameterControl& control;
    std::vector<ParameterBase*> parameters; // of the effect's records; the plugin owns them
};
