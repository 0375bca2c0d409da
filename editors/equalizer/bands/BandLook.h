#pragma once

#include "engine/FilterType.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/MImageSource.h"

class MControl;

// A band has one hue wherever it is shown. Bands count from 0.
MColor GetBandColor(int band);

// A band's numbered disc, and the picture of a filter type, scaled for the control's style. A picture that the
// resources lack is empty.
MImageSource GetBandImage(int band, bool isEnabled, const MControl& control);
MImageSource GetTypeImage(ValtrixProcessorFilters::FilterType type, const MControl& control);
