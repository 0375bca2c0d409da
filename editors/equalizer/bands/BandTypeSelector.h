#pragma once

#include "engine/BandPoint.h"
#include "gui/controls/MPanel.h"
#include "values/MLive.h"

// A button for each type that a band can have, related ones side by side. A double click also closes the window.
class BandTypeSelector final : public MPanel {
public:
    BandTypeSelector(MControl* parent, const MLive<BandPoint>& band);

private:
    void AddButton(MLayout& row, const MLive<BandPoint>& band, ValtrixProcessorFilters::FilterType type);
};
