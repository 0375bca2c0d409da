#pragma once

#include "dsp/MEnvelope.h"
#include "editors/presets/MPresetPreview.h"

struct MEnvelopeView;
class MEditedEnvelope;

// The curve as a line through pixels: one for each column, and exact ones at its points, where it may jump.
std::vector<MPointD> TraceEnvelope(const MEnvelopeView& view);

// Draws the whole curve across the area, without points or axes.
void PaintEnvelopeCurve(MDrawer& drawer, const MRect& area, const MEnvelope& envelope);

// The preview that shows presets as curves. Presets that were made for other ranges than the edited curve's are left
// out.
MPresetPreview MakePresetPreview(std::shared_ptr<const MEditedEnvelope> edited);
