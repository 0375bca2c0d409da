#pragma once

#include "gui/window/layouts/MLayout.h"

// The widths and heights of a grid's columns and rows, worked out anew in each pass.
class MGridTable {
public:
    MGridTable(const std::vector<std::vector<MControl*>>& controls, int columnCount, int spacing);

    bool IsEmpty() const; // true without visible controls
    void MeasureRows(MLayout::Measure measure);
    void FillHeight(int height);
    void GrowRowsForFilling() { GrowToProportions(rows); } // to the least height at which each row's share is enough

    // FitColumns shares out a given width, for arranging; MeasureColumns finds the least widths, for the size pass.
    void FitColumns(int width, int groupPeriod);
    void MeasureColumns(MLayout::Measure measure, int groupPeriod);

    MSize GetSize() const; // includes a gap after the last row
    void Place(MPoint origin) const;

private:
    struct Line {
        int extent = 0;
        int ratio = 0;
        bool plasticOnly = true; // for rows: the height follows from the columns' widths
    };

    struct Cell {
        MControl& control;
        int row;
        int column;
        int rowSpan;
        int columnSpan;
    };

    int GetNeededWidth(const Cell& cell, MLayout::Measure measure) const;
    static void GrowToProportions(std::vector<Line>& lines);
    void WidenForSpan(const Cell& cell, int needed);
    void EqualizeGroups(int period);
    void MeasurePlasticRows();
    int GetTop(std::size_t row) const;
    int GetExtent(const std::vector<Line>& lines, int first, int count) const;

    std::vector<Cell> cells; // column by column
    std::vector<Line> rows;
    std::vector<Line> columns;
    int spacing;
};
