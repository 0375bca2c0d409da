#pragma once

#include "gui/text/MSTMLTableCell.h"

// Cells side by side. There is no table above the rows: columns line up only where their widths are given.
class MSTMLTableRow : public MSTMLItem {
public:
    void Read(const MSTMLAttributes& attributes);
    MSTMLTableCell& AddCell();
    MSTMLTableCell* GetLastCell() const { return columns.empty() ? nullptr : columns.back().cell.get(); }

    MSize Measure(const Context& context, int width) override;
    int GetMinimalWidth(const Context& context) override;
    bool CanWrap() const override;
    void Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted) override;

private:
    struct Column {
        std::unique_ptr<MSTMLTableCell> cell;
        int percents = 0; // of the width that the fixed cells leave; 0 for a fixed cell
        int width = 0;

        // How much room the fixed cells must leave for this column to be cellWidth wide.
        int GetRoomFor(int cellWidth) const;
    };

    int Arrange(const Context& context, int width, int heightLimit) override;
    int GetInset() const { return padding + background.border; }
    // Returns the width that the fixed cells, the spaces and the insets take.
    int ComputeFixedWidths(const Context& context);
    int ComputeCellWidths(const Context& context, int width);

    MSTMLSize height;
    std::int16_t padding = 0;
    std::int16_t cellSpaces = 0;
    MSTMLBackground background;
    std::vector<Column> columns;
};
