#pragma once

#include "engine/FrequencyAreas.h"
#include "gui/graphs/MGraphWithRanges.h"
#include "values/MLive.h"

// The frequency areas as named, coloured boxes in rows. It takes no input.
class MAreasGraph final : public MGraphWithRanges {
public:
    explicit MAreasGraph(MLive<FrequencyAreas> areas);

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    // The rectangle of an enabled area, in the host's coordinates.
    MRect GetAreaRectangle(const FrequencyArea& area) const;

private:
    const MLive<FrequencyAreas> areas;
};
