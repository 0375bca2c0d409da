#pragma once

#include "plugin/MPlugin.h"
#include "values/parameters/ParameterBase.h"

#include <vector>

class MAudioPlugin;
class MParameterControl;

// The plugin as its effect knows it. It makes the effect's parameters known to hosts, and answers its requests.
class MEffectHost final : public MPluginHost {
public:
    // `panel` is where the panel stands while an editor is open.
    MEffectHost(MAudioPlugin& plugin, MPlugin& effect, MParameterControl& control, MParameterPanel* const& panel);

    // Before the plugin numbers its parameters. The temporary ones come last, as they do after every rebuild.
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
