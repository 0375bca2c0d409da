#pragma once

#include "engine/MEqualizerBase.h"
#include "gui/window/MWindow.h"
#include "values/MLive.h"

class ValtrixAudioEffectPlugin;

// The window with the everyday settings of one band. While it is open, the band's level and gain are measured.
class MBandWindow final : public MWindow {
public:
    MBandWindow(const MWindowSetup& setup, ValtrixAudioEffectPlugin& effect, int index);

    // The band as a file of its own, which the user is asked for. The window has no buttons for these.
    void SaveToFile();
    void LoadFromFile();

private:
    void AddGeneral();
    void AddDynamics();
    void AddMeters(MControl& panel);
    void AddHarmonics();

    ValtrixAudioEffectPlugin& effect;
    const int index;
    const MLive<BandPoint> band;
    const MLive<int> meteredBand;
};
