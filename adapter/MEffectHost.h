#pragma once

#include "plugin/MPlugin.h"
#include "values/parameters/ParameterBase.h"

#include <vector>

class MAudioPlugin;
class MParameterControl;

// The effect's link to its plugin: it makes the effect's parameters known to hosts, and answers the effect's requests.
class MEffectHost final : public MPluginHost {
public:
    // `panel` refers to the pointer that holds the editor's parameter panel, which is null while no editor is open.
    MEffectHost(MAudioPlugin& plugin, MPlugin& effect, MParameterControl& control, MParameterPanel* const& panel);

    // Call these before the plugin numbers its parameters. Create the temporary ones last: every rebuild appends them
    // there too.
    void CreateFixedParameters();
    void CreateTemporaryParameters();

    void RefreshParameters() override;
    void OnParameterChanged(int index) override;
    void DestroyTemporaryAutomationAdapters() override;
    void RebuildTemporaryAutomationAdapters() override;
    void RefreshAutomationAdapters() override;

private:
    enum class Life { Fixed, Temporary };
    void Create(std::span<MPluginParameter> records, std::span<MPluginAutomationGroup> groups, Life life);

    MAudioPlugin& plugin;
    MPlugin& effect;
    MParameterControl& control;
    MParameterPanel* const& panel;
    std::vector<ParameterBase*> parameters; // of the effect's records; the plugin owns them
};
