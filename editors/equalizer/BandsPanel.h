#pragma once

#include "engine/MEqualizerBase.h"
#include "gui/controls/MPanel.h"
#include "values/MLive.h"

class BandWindows;
class ValtrixAudioEffectPlugin;

// The panel "Bands": the table of the bands under a caption with "Reset" and "Invert". Whether it is collapsed belongs
// to the project, not to the window's state file, which all instances share.
class BandsPanel final : public MPanel {
public:
    BandsPanel(
        MControl* parent, ValtrixAudioEffectPlugin& effect, const MLive<MEqualizerBase>& model, BandWindows& windows);

private:
    void OnCollapsedChanged() override;

    ValtrixAudioEffectPlugin& effect;
};
