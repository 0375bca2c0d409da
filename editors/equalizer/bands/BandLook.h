#pragma once

#include "engine/FilterType.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/MImageSource.h"

class MControl;
class MStyle;

// A band has one hue wherever it is shown. Bands count from 0.
MColor GetBandColor(int band);
// Its numbered disc, in the style's size. Raises when the resources lack it.
MBitmap LoadBandImage(int band, const MStyle& style);

// For the content of that control, whose style they follow: the disc, and what a type does to the sound.
MImageSource GetBandImage(int band, const MControl& control);
MImageSource GetTypeImage(ValtrixProcessorFilters::FilterType type, const MControl& control);
