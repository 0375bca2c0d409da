#pragma once

#include "gui/text/MSTMLBackground.h"
#include "gui/text/MSTMLContainer.h"
#include "gui/text/MSTMLSize.h"
#include "gui/text/ObjectLayoutNames.h"

// One column of a table row. Its width is fixed, or a share of what the fixed ones leave.
class MSTMLTableCell : public MSTMLContainer {
public:
    void Read(const MSTMLAttributes& attributes);
    void MakeBulletCell();

    bool HasFixedWidth() const { return autosize || !width.IsPercent(); }
    int GetFixedWidth(const Context& context);
    // The cell's width in percent; 0 for a cell that takes what the others leave.
    int GetPercents() const { return width.value; }

    MSize Measure(const Context& context, int width) override;
    int GetMinimalWidth(const Context& context) override;
    void Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted) override;

private:
    int Arrange(const Context& context, int width, int heightLimit) override;
    int GetInset() const { return padding + background.border; }

    MSTMLSize width{ .kind = MSTMLSize::Kind::Percent };
    bool autosize = false; // as wide as its content without wrapping
    std::int16_t padding = 2;
    MVerticalObjectLayout verticalAlignment = MVerticalObjectLayout::Top;
    MSTMLBackground background;

    // The natural width, cached for one pass. Rows need it for every query, so without the cache the work would double
    // with each nested table.
    int naturalWidth = 0;
    std::uint64_t naturalWidthPass = 0;
};
