#pragma once

#include "dsp/MEnvelope.h"
#include "gui/text/MContentPainter.h"

// A type of segment as a choice: a typical curve of it, over its name.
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
