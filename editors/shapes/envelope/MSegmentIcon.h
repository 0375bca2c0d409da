#pragma once

#include "dsp/MEnvelope.h"
#include "gui/text/MContentPainter.h"

// Paints a segment type for a selector: a typical curve of that type, above its name.
class MSegmentIcon final : public MContentPainter {
public:
    explicit MSegmentIcon(MEnvelopeGraphType type)
        : type(type)
    {
    }

    MSize Measure(const MDrawer& drawer) const override;
    void Paint(MDrawer& drawer, const MRect& area) const override;

private:
    const MEnvelopeGraphType type;
};
