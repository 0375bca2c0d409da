#pragma once

#include "gui/window/layouts/MLayout.h"

// A table that is filled like a page, cell by cell. It takes the height that it needs from the top of the area.
class MLayoutGrid : public MLayout {
public:
    static constexpr int maximalColumns = 32;

    explicit MLayoutGrid(MControl& owner, int columns = 1, int rows = 0);

    // Controls in columns and rows that are removed leave the layout.
    void SetColumns(int count);
    void SetRows(int count);
    // Appends a row; the next control goes into its first cell.
    void AppendRow();
    void NextCell();
    void SkipCells(int count);
    // Lets the control that was added last cover that many columns, and moves on to the cell after them.
    void SetHorizontalSpan(MControl& control, int span);

    void AddControl(MControl& control) override;
    // A row that becomes empty is removed.
    void Remove(MControl& control) override;

    MRect Arrange(const MRect& area) override;
    void ComputeSize(MSizeNeeds& needs, Measure measure) override;
    MStretchFlags GetStretchFlags() const override;
    void LoadFromXml(const MXMLElement& element) override;
    void LoadControlAttributes(MControl& control, const MXMLElement& element) override;

    bool verticalFill = false; // rows with a ratio share the area's height
    int columnSpanCount = 0; // columns that are this many apart stretch only if all of them do

private:
    using Row = std::vector<MControl*>; // null for an empty cell

    void MakeCurrentRow();
    void Empty(MControl*& cell);

    std::vector<Row> rows;
    int columns = 1;
    int currentRow = 0;
    int currentColumn = 0;
};
