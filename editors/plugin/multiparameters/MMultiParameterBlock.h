#pragma once

#include "adapter/control/MMultiParameter.h"
#include "gui/controls/MPanel.h"
#include "gui/lists/MMenu.h"
#include "gui/window/MWindowSlot.h"
#include "values/MLive.h"

class MAudioEffectPluginToAudioPluginAdapter;

// A multiparameter in the plugin's editor: its name, which opens its window; the learn menu; its slider or button.
class MMultiParameterBlock final : public MPanel {
public:
    MMultiParameterBlock(MControl* parent, MAudioEffectPluginToAudioPluginAdapter& plugin, int index);

private:
    bool OnEvent(const MSystemEvent& event) override;

    void AddButtons(MLayout& row);
    void AddEditors(MControl& container);

    void OnMultiParameterButton();
    void ShowLearnMenu();
    void ExecuteMenuCommand(MMenuItem::Id command);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    const int index;
    const MLive<MMultiParameter> multiParameter;
    MMenu learnMenu;
    MWindowSlot window;
};

// Adds the blocks of all multiparameters, side by side.
void CreateEditorsPanel(MControl& parent, MAudioEffectPluginToAudioPluginAdapter& plugin);
