#pragma once

#include "engine/MEqualizerBase.h"
#include "gui/window/MWindow.h"
#include "values/MLive.h"

class ValtrixAudioEffectPlugin;

// The window for what a band's detector hears, and how its level becomes gain. However it is closed, monitoring ends.
class MAdvancedDynamicSettingsWindow final : public MWindow {
public:
    MAdvancedDynamicSettingsWindow(const MWindowSetup& setup, ValtrixAudioEffectPlugin& effect, int index);

private:
    void AddGeneral();
    void AddBandPass(int index);
    void AddLevelTransformation();
    void SetMonitoredBand(int monitored);

    bool OnEvent(const MSystemEvent& event) override;

    const MLive<BandPoint> band;
    const MLive<BandListening> listening;
};
