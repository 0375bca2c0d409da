#pragma once

#include "dsp/generator/MADSR.h"
#include "gui/controls/MPanel.h"
#include "values/MLive.h"

// A panel with the times, levels and shapes of a live ADSR envelope. It posts onNotify when the user has changed one.
class MADSREditor : public MPanel {
public:
    MADSREditor(MControl* parent, MString name, const MLive<MADSR>& envelope);
};
