/*
 * Divides a row's width among its cells and sets them side by side. ComputeFixedWidths adds up the
 * fixed cells, spaces and insets and settles the percentages of the other cells; ComputeCellWidths
 * then turns these into pixels of the width that is left. The results in `columns` are working
 * values for one call, so measuring, arranging and painting each compute them anew before using
 * them.
 */
#include "gui/text/MSTMLTableRow.h"

#include "gui/text/MSTMLAttributes.h"

void MSTMLTableRow::Read(const MSTMLAttributes& attributes)
{
    attributes.Read("height", height);
    attributes.Read("padding", padding);
    attributes.Read("cellspaces", cellSpaces);
    attributes.Read("border", background.border);
    attributes.ReadHexadecimal("borderalpha", background.borderAlpha);
}

// Each cell has its own allocation, so references to it stay valid when `columns` grows.
MSTMLTableCell& MSTMLTableRow::AddCell()
{
    return *columns.emplace_back(Column{ std::make_unique<MSTMLTableCell>() }).cell;
}

int MSTMLTableRow::Column::GetRoomFor(int cellWidth) const
{
    // Rounds up, so that the share doesn't come out too narrow: 50 pixels at 30% need a room of
    // 167, as 166 would give only 49.
    return percents > 0 ? LimitExtent((std::int64_t(cellWidth) * 100 + percents - 1) / percents) : 0;
}

int MSTMLTableRow::ComputeFixedWidths(const Context& context)
{
    std::int64_t taken = cellSpaces * std::max<std::int64_t>(std::ssize(columns) - 1, 0) + 2 * GetInset();
    int freePercents = 100;
    int freeCells = 0;
    for (Column& column : columns) {
        if (column.cell->HasFixedWidth()) {
            column.width = column.cell->GetFixedWidth(context);
            taken += column.width;
        } else {
            // Taken from the cell again on every call, so that a share given out below doesn't
            // pass for a percentage from markup the next time.
            column.percents = column.cell->GetPercents();
            freePercents = std::max(freePercents - column.percents, 0);
            freeCells += column.percents == 0;
        }
    }

    // Cells without a width share the percents that are left; the last ones get what doesn't divide.
    for (Column& column : columns) {
        if (!column.cell->HasFixedWidth() && column.percents == 0) {
            // Three such cells sharing 100 get 33, 33 and 34.
            column.percents = freePercents / freeCells--;
            freePercents -= column.percents;
        }
    }
    return LimitExtent(taken);
}

int MSTMLTableRow::ComputeCellWidths(const Context& context, int width)
{
    const int taken = ComputeFixedWidths(context);
    for (Column& column : columns)
        if (!column.cell->HasFixedWidth())
            column.width = LimitExtent(std::int64_t(column.percents) * (width - taken) / 100);
    return taken;
}

MSize MSTMLTableRow::Measure(const Context& context, int width)
{
    // With a fixed height the wrapped cells aren't measured, and the width returned is the minimal
    // one, whatever `width` is.
    if (height.IsGiven() && !height.IsPercent())
        return { GetMinimalWidth(context), height.GetHeight(context.style) };

    const int taken = ComputeCellWidths(context, width);
    MSize cells;
    for (const Column& column : columns) {
        const MSize size = column.cell->Measure(context, column.width);
        // Fixed cells ask for a room of 0, as `taken` already contains them.
        cells = cells.AtLeast({ column.GetRoomFor(size.width), size.height });
    }
    return { LimitExtent(taken + cells.width), cells.height + 2 * GetInset() };
}

int MSTMLTableRow::GetMinimalWidth(const Context& context)
{
    const int taken = ComputeFixedWidths(context);
    int room = 0;
    for (const Column& column : columns)
        if (column.percents > 0)
            room = std::max(room, column.GetRoomFor(column.cell->GetMinimalWidth(context)));
    return LimitExtent(taken + room);
}

bool MSTMLTableRow::CanWrap() const
{
    return std::ranges::any_of(columns, [](const Column& column) { return column.cell->CanWrap(); });
}

int MSTMLTableRow::Arrange(const Context& context, int width, int heightLimit)
{
    ComputeCellWidths(context, width);
    const int insets = 2 * GetInset();
    int tallest = 0;
    for (const Column& column : columns)
        tallest = std::max(tallest, column.cell->Layout(context, column.width, heightLimit - insets));
    // A given height is a minimum: taller cells stretch the row.
    return std::max(tallest + insets, height.FitHeight(context.style, heightLimit));
}

void MSTMLTableRow::Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted)
{
    background.Paint(drawer, band, inverted);
    ComputeCellWidths(context, band.width);
    const MRect inner = band.Shrunk(GetInset(), GetInset());
    int left = LimitExtent(inner.left);
    for (const Column& column : columns) {
        // Every cell gets the row's full inner height, which gives its vertical alignment room to
        // act.
        column.cell->Paint(context, drawer, { left, inner.top, column.width, inner.height }, inverted);
        left = LimitExtent(left + column.width + cellSpaces);
    }
}
