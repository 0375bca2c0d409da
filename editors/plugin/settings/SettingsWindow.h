#pragma once

#include "gui/window/MWindow.h"
#include "plugin/MProcessingSettings.h"
#include "values/MLive.h"

class MAudioEffectPluginToAudioPluginAdapter;

// The window "Settings": the user's preferences for all instances, and the channel mode and automation protection of
// this one. Every change counts at once.
class SettingsWindow final : public MWindow {
public:
    SettingsWindow(MControl& owner, MAudioEffectPluginToAudioPluginAdapter& plugin);

private:
    void AddGeneral(MControl& panel);
    void AddChannelModes(MControl& panel);
    void AddProtectionLevels(MControl& panel);
    void InformAfterChange(MControl& box, const char* text);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    const MLive<MProcessingSettings> processing;
};
