#pragma once

#include "gui/window/MWindowSetup.h"
#include "gui/window/MWindowSlot.h"

class ValtrixAudioEffectPlugin;

// Opens the windows of the bands for an editor: at most one of each kind at a time. Bands count from 0.
class BandWindows {
public:
    enum class Closing { ByClickElsewhere, ByUser };

    BandWindows(MControl& owner, ValtrixAudioEffectPlugin& effect)
        : owner(owner)
        , effect(effect)
    {
    }

    void OpenBandWindow(int band, Closing closing);
    void OpenAdvancedDynamicSettingsWindow(int band, Closing closing);
    // Opens a band's window for a click in the graph; with Ctrl, its advanced window.
    void OnOpenBandWindow(int band, MInputState input);

private:
    MWindowSetup GetSetup(Closing closing) const;

    MControl& owner;
    ValtrixAudioEffectPlugin& effect;
    MWindowSlot bandWindow, advancedWindow;
};
