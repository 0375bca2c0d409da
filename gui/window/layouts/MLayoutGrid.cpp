#include "gui/window/layouts/MLayoutGrid.h"

#include "gui/window/MControl.h"
#include "gui/window/MDescriptionReader.h"
#include "gui/window/layouts/MGridTable.h"

MLayoutGrid::MLayoutGrid(MControl& owner, int columnCount, int rowCount)
    : MLayout(owner)
{
    SetColumns(columnCount);
    SetRows(rowCount);
}

void MLayoutGrid::Empty(MControl*& cell)
{
    if (cell != nullptr)
        MLayout::Remove(*std::exchange(cell, nullptr));
}

void MLayoutGrid::SetColumns(int count)
{
    columns = std::clamp(count, 1, maximalColumns);
    for (Row& row : rows) {
        for (std::size_t column = columns; column < row.size(); ++column)
            Empty(row[column]);
        row.resize(columns);
    }
    if (currentColumn >= columns) {
        currentColumn = 0;
        ++currentRow;
    }
}

void MLayoutGrid::SetRows(int count)
{
    count = std::max(count, 0);
    for (std::size_t row = count; row < rows.size(); ++row)
        for (MControl*& cell : rows[row])
            Empty(cell);
    rows.resize(count, Row(columns));
    currentRow = std::min(currentRow, count);
}

void MLayoutGrid::AppendRow()
{
    currentRow = static_cast<int>(rows.size());
    currentColumn = 0;
    MakeCurrentRow();
}

void MLayoutGrid::MakeCurrentRow()
{
    while (std::ssize(rows) <= currentRow)
        rows.emplace_back(columns);
}

void MLayoutGrid::NextCell()
{
    MakeCurrentRow();
    if (++currentColumn < columns)
        return;
    currentColumn = 0;
    ++currentRow;
}

void MLayoutGrid::SkipCells(int count)
{
    for (int i = 0; i < count; ++i)
        NextCell();
}

void MLayoutGrid::SetHorizontalSpan(MControl& control, int span)
{
    control.layout.columnSpan = std::clamp(span, 1, maximalColumns);
    SkipCells(control.layout.columnSpan - 1);
}

void MLayoutGrid::AddControl(MControl& control)
{
    Hold(control);
    MakeCurrentRow();
    MControl*& cell = rows[currentRow][currentColumn];
    Empty(cell);
    cell = &control;
    control.layout.columnSpan = control.layout.rowSpan = 1;
    NextCell();
}

void MLayoutGrid::Remove(MControl& control)
{
    MLayout::Remove(control);
    const auto row = std::ranges::find_if(rows, [&](const Row& each) { return std::ranges::count(each, &control); });
    if (row == rows.end())
        return;
    std::ranges::replace(*row, &control, nullptr);
    if (std::ranges::count(*row, nullptr) < columns)
        return;
    if (row - rows.begin() < currentRow)
        --currentRow;
    rows.erase(row);
}

MRect MLayoutGrid::Arrange(const MRect& area)
{
    MGridTable table(rows, columns, GetSpacing());
    table.MeasureRows(Measure::Current);
    if (verticalFill)
        table.FillHeight(area.height);
    table.FitColumns(area.width, columnSpanCount);
    table.Place(area.Position());
    return MRect::FromEdges(area.left, area.top + table.GetSize().height, area.Right(), area.Bottom());
}

void MLayoutGrid::ComputeSize(MSizeNeeds& needs, Measure measure)
{
    MGridTable table(rows, columns, GetSpacing());
    if (table.IsEmpty())
        return;
    table.MeasureRows(verticalFill ? measure : Measure::Current); // otherwise arranging never makes a row any lower
    if (verticalFill)
        table.GrowRowsForFilling();
    table.MeasureColumns(measure, columnSpanCount);
    const int beyond = needs.Consume(MAxis::Vertical, table.GetSize().height);
    needs.trailStart = { 0, std::max(0, std::min(beyond, GetSpacing())) };
    needs.trailEnd.width = 0;
    if (verticalFill)
        needs.trailEnd.height = 0; // the gap above a bottom strip would be taken from the rows
    needs.Require(MAxis::Horizontal, table.GetSize().width);
}

MStretchFlags MLayoutGrid::GetStretchFlags() const
{
    MStretchFlags flags;
    for (const MControl* control : GetControls()) {
        if (!control->IsVisible())
            continue;
        const MStretchFlags own = control->GetStretchFlags();
        flags |= { own.horizontal && control->layout.ratio.x > 0,
            own.vertical && verticalFill && control->layout.ratio.y > 0 };
    }
    return flags;
}

void MLayoutGrid::LoadFromXml(const MXMLElement& element)
{
    MLayout::LoadFromXml(element);
    const MDescriptionReader reader(element);
    SetColumns(reader.Get("columns", columns));
    if (int count; reader.ReadCount("rows", count))
        SetRows(count);
    reader.Read("verticalfill", verticalFill);
    reader.ReadCount("columnspancount", columnSpanCount);
}

void MLayoutGrid::LoadControlAttributes(MControl& control, const MXMLElement& element)
{
    const MDescriptionReader reader(element);
    SetHorizontalSpan(control, reader.Get("hspan", 1));
    reader.ReadCount("vspan", control.layout.rowSpan);
}
