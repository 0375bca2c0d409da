#pragma once

#include "engine/FilterType.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/MImageSource.h"

class MControl;

// A band has one hue wherever it is shown. Bands count from 0.
MColor GetBandColor(int band);

// For the content of that control, whose style they follow: the numbered disc, and what a type does to the sound.
// A picture that the resources lack is empty.
MImageSource GetBandImage(int band, const MControl& control);
MImageSource GetTypeImage(ValtrixProcessorFilters::FilterType type, const MControl& control);
