#pragma once

#include "engine/MEqualizerBase.h"
#include "values/MLive.h"

class BandWindows;
class MControl;

// Fills the panel with a row for each band: its disc, its type, and sliders for frequency, width, gain and dynamics.
void CreateBandTable(MControl& panel, const MLive<MEqualizerBase>& model, BandWindows& windows);
