#pragma once

#include "gui/controls/MPanel.h"
#include "presets/MActivePresets.h"
#include "values/MLive.h"
#include "values/MValueHandle.h"

class MAudioEffectPluginToAudioPluginAdapter;

// The view that replaces the editor's body while "Edit" is off: the list of active presets, the multiparameters that
// have names, meters, and the product's picture if it has one.
class MPerformanceView final : public MPanel {
public:
    // Adds the view and the button "Edit" to the editor, and returns the container for the body; null without active
    // presets.
    static MControl* CreateSidePanel(MControl& editor, MAudioEffectPluginToAudioPluginAdapter& plugin);

    MPerformanceView(MControl* parent, MString name, MAudioEffectPluginToAudioPluginAdapter& plugin);

private:
    void AddPresets();
    void AddMeters();
    void AddImage();

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    const MLive<MActivePresets::Choice> choice;
};
