/*
 * Works out the column widths and row heights of a grid and places the controls in its cells. Row
 * heights are measured first, because both column passes read them: a plastic control gets its
 * width from the height of its row. Rows that hold only plastic controls go the other way, and get
 * their heights once the columns are known. The results gather in the rows and columns, which
 * start at zero, so a table serves one pass; GetSize and Place read them at the end.
 */
#include "gui/window/layouts/MGridTable.h"

#include "gui/window/MControl.h"
#include "gui/window/layouts/MShares.h"

#include <span>

MGridTable::MGridTable(const std::vector<std::vector<MControl*>>& controls, int columnCount, int spacing)
    : rows(controls.size())
    , columns(columnCount)
    , spacing(spacing)
{
    const int rowCount = static_cast<int>(controls.size());
    // Each row must have at least columnCount entries; a null entry is an empty cell. Spans are
    // cut at the edge of the grid: one of 3 that starts in column 2 of 4 becomes 2.
    for (int column = 0; column < columnCount; ++column)
        for (int row = 0; row < rowCount; ++row)
            if (MControl* control = controls[row][column])
                cells.push_back({ *control, row, column, std::clamp(control->layout.rowSpan, 1, rowCount - row),
                    std::clamp(control->layout.columnSpan, 1, columnCount - column) });
}

bool MGridTable::IsEmpty() const
{
    return std::ranges::none_of(cells, [](const Cell& cell) { return cell.control.IsVisible(); });
}

void MGridTable::MeasureRows(MLayout::Measure measure)
{
    for (const Cell& cell : cells) {
        // Hidden controls and those that span rows add no height. A row with no others keeps an
        // extent of 0 and stays plasticOnly.
        if (!cell.control.IsVisible() || cell.rowSpan > 1)
            continue;
        Line& row = rows[cell.row];
        row.plasticOnly &= cell.control.layout.plastic;
        row.extent = std::max(row.extent, MLayout::MeasureControl(cell.control, measure).height);
        row.ratio = std::max(row.ratio, cell.control.layout.ratio.y);
    }
}

void MGridTable::FillHeight(int height)
{
    // Each row that counts is charged one gap, which is one too many, so the room starts with an
    // extra one. For a height of 100, a spacing of 4, a fixed row of 20 and a stretching one, 104
    // - 24 - 4 leaves 76, and 20 + 4 + 76 is 100 again.
    MShares shares = { .room = height + spacing };
    for (const Line& row : rows) {
        shares.ratioSum += row.ratio;
        if (row.ratio != 0 || row.extent > 0)
            shares.room -= spacing + (row.ratio == 0 ? row.extent : 0);
    }
    for (Line& row : rows)
        if (row.ratio != 0)
            row.extent = shares.Take(row.ratio);
}

int MGridTable::GetNeededWidth(const Cell& cell, MLayout::Measure measure) const
{
    if (cell.control.layout.plastic)
        return cell.control.ComputePlasticExtent(MAxis::Vertical, rows[cell.row].extent);
    return MLayout::MeasureControl(cell.control, measure).width;
}

void MGridTable::FitColumns(int width, int groupPeriod)
{
    // Controls that keep their width, and ratios, column by column. Hidden controls keep their column in shape.
    std::vector<bool> startsSpan(columns.size());
    for (const Cell& cell : cells) {
        const MLayoutSettings& settings = cell.control.layout;
        Line& column = columns[cell.column];
        // These controls adapt to the width of the columns, so they must not size them.
        if (rows[cell.row].plasticOnly)
            continue;
        if (cell.columnSpan > 1)
            startsSpan[cell.column] = true;
        else if (settings.plastic || settings.ratio.x == 0)
            column.extent = std::max(column.extent, GetNeededWidth(cell, MLayout::Measure::Current));
        else
            column.ratio = std::max(column.ratio, settings.ratio.x);
    }
    // A column that nothing has sized stretches, if a span starts in it or it follows a fixed one.
    constexpr int plainRatio = MLayoutSettings{}.ratio.x;
    for (std::size_t i = 0; i < columns.size(); ++i)
        if (columns[i].extent == 0 && columns[i].ratio == 0 && (startsSpan[i] || (i > 0 && columns[i - 1].extent > 0)))
            columns[i].ratio = plainRatio;

    // Runs once all ratios are known, because WidenForSpan prefers stretching columns. Spans that
    // have a ratio themselves demand no width here.
    for (const Cell& cell : cells)
        if (cell.columnSpan > 1 && cell.control.layout.ratio.x == 0)
            WidenForSpan(cell, GetNeededWidth(cell, MLayout::Measure::Current));
    EqualizeGroups(groupPeriod);

    // Unlike an empty row in FillHeight, an empty column still costs its gap, as GetExtent counts
    // the gaps between all columns.
    MShares shares = { .room = width + spacing };
    for (const Line& column : columns) {
        shares.ratioSum += column.ratio;
        shares.room -= spacing + (column.ratio == 0 ? column.extent : 0);
    }
    for (Line& column : columns)
        if (column.ratio > 0)
            column.extent = shares.Take(column.ratio, column.extent);
    MeasurePlasticRows();
}

void MGridTable::MeasureColumns(MLayout::Measure measure, int groupPeriod)
{
    const auto counts = [&](const Cell& cell) { return cell.control.IsVisible() && !rows[cell.row].plasticOnly; };
    for (const Cell& cell : cells) {
        if (!counts(cell) || cell.columnSpan > 1)
            continue;
        Line& column = columns[cell.column];
        column.extent = std::max(column.extent, GetNeededWidth(cell, measure));
        // A plastic control needs width but does not make its column stretch.
        if (!cell.control.layout.plastic)
            column.ratio = std::max(column.ratio, cell.control.layout.ratio.x);
    }
    for (const Cell& cell : cells)
        if (counts(cell) && cell.columnSpan > 1)
            WidenForSpan(cell, MLayout::MeasureControl(cell.control, measure).width);

    GrowToProportions(columns);
    MeasurePlasticRows();
    EqualizeGroups(groupPeriod);
}

// Stretching columns or rows keep their proportions, at the least scale at which each is large enough.
void MGridTable::GrowToProportions(std::vector<Line>& lines)
{
    // With ratios 1 and 2 and extents 50 and 60, the first line sets the scale, and the extents
    // become 50 and 100. Lines without a ratio stay as they are.
    MShares shares;
    for (const Line& line : lines)
        shares.ratioSum += line.ratio;
    for (const Line& line : lines)
        if (line.ratio > 0)
            shares.Require(line.ratio, line.extent);
    for (Line& line : lines)
        if (line.ratio > 0)
            line.extent = std::max(line.extent, shares.Peek(line.ratio));
}

// The missing width goes to the stretching columns of the span, or evenly to all when there are none.
void MGridTable::WidenForSpan(const Cell& cell, int needed)
{
    const std::span spanned = std::span(columns).subspan(cell.column, cell.columnSpan);
    MShares missing = { .room = needed };
    for (const Line& column : spanned) {
        missing.ratioSum += column.ratio;
        missing.room -= column.ratio == 0 ? column.extent : 0;
    }
    if (missing.room <= 0)
        return;
    // Two fixed columns of 30 under a control that needs 101 lack 41: each gets 20 and the first
    // the odd pixel, which makes 51 and 50.
    for (Line& column : spanned) {
        if (missing.ratioSum == 0)
            column.extent += missing.room / cell.columnSpan;
        else if (column.ratio != 0)
            column.extent = std::max(column.extent, missing.Peek(column.ratio));
    }
    if (missing.ratioSum == 0)
        spanned.front().extent += missing.room % cell.columnSpan;
}

// Columns that are a period apart belong together: with 4 columns and a period of 2, these are 0
// and 2, then 1 and 3. If one of them is fixed, the stretching ones become fixed at the widest
// extent: beside a fixed 80, a stretching 60 turns into a fixed 80. A period of 0, or one not
// below the column count, changes nothing.
void MGridTable::EqualizeGroups(int period)
{
    const int count = static_cast<int>(columns.size());
    for (int first = 0; period < count && first < period; ++first) {
        int widest = 0;
        bool anyFixed = false;
        for (int i = first; i < count; i += period) {
            widest = std::max(widest, columns[i].extent);
            anyFixed |= columns[i].ratio <= 0;
        }
        for (int i = first; anyFixed && i < count; i += period)
            if (columns[i].ratio > 0)
                columns[i] = { .extent = widest };
    }
}

void MGridTable::MeasurePlasticRows()
{
    // MeasureRows has left heights here that do not depend on the width; without the reset, the
    // maximum below could not fall under them.
    for (Line& row : rows)
        if (row.plasticOnly)
            row.extent = 0;
    for (const Cell& cell : cells) {
        Line& row = rows[cell.row];
        if (!row.plasticOnly || !cell.control.IsVisible() || cell.rowSpan > 1)
            continue;
        const int width = GetExtent(columns, cell.column, cell.columnSpan);
        row.extent = std::max(row.extent, cell.control.ComputePlasticExtent(MAxis::Horizontal, width));
    }
}

// The total extent of neighbouring columns or rows, with the gaps between them.
int MGridTable::GetExtent(const std::vector<Line>& lines, int first, int count) const
{
    int extent = (count - 1) * spacing;
    for (const Line& line : std::span(lines).subspan(first, count))
        extent += line.extent;
    return extent;
}

// Rows without height have no gap either.
int MGridTable::GetTop(std::size_t row) const
{
    // The last row with height adds its gap too: rows of 20, 0 and 30 with a spacing of 4 end at
    // 58.
    int top = 0;
    for (const Line& above : std::span(rows).first(row))
        top += above.extent > 0 ? above.extent + spacing : 0;
    return top;
}

MSize MGridTable::GetSize() const
{
    return { GetExtent(columns, 0, static_cast<int>(columns.size())), GetTop(rows.size()) };
}

void MGridTable::Place(MPoint origin) const
{
    for (const Cell& cell : cells) {
        // For column 0, GetExtent over no columns gives -spacing, which the added spacing brings
        // back to 0.
        const MRect area = { GetExtent(columns, 0, cell.column) + spacing, GetTop(cell.row),
            GetExtent(columns, cell.column, cell.columnSpan), GetExtent(rows, cell.row, cell.rowSpan) };
        if (rows[cell.row].extent > 0)
            MLayout::PlaceControl(cell.control, area.Moved(origin));
    }
}
