#include "gui/controls/MSplitter.h"

#include "core/text/MFormat.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/draw/MDrawer.h"
#include "gui/style/MStyle.h"
#include "gui/window/MDescriptionReader.h"

namespace {

constexpr const char16_t* columnName = u"columns{0}";
constexpr const char16_t* rowName = u"row{0}";

void SaveSizes(const MSplitterAxis& axis, const char16_t* name, MXMLElement& element)
{
    for (int i = 0; i < axis.Count(); ++i)
        element.SetDoubleAttribute(Format(name, i), axis.entries[i].size);
}

void LoadSizes(MSplitterAxis& axis, const char16_t* name, const MXMLElement& element)
{
    constexpr double largest = 1 << 20; // beyond every screen
    for (int i = 0; i < axis.Count(); ++i)
        if (const MString* text = element.FindAttribute(Format(name, i)))
            axis.entries[i].size = text->ToDouble() > 1 ? std::min(text->ToDouble(), largest) : 1;
}

} // namespace

MSplitter::MSplitter(MControl* parent, MString name, Frame frame)
    : MPanel(parent, std::move(name), frame)
{
    options.documentedChild = true;
    options.stateIsView = true;
    layout.childrenExtentCount = false;
    if (frame == Frame::None)
        SetControlType(MControlType::NoBackground);
}

void MSplitter::SetGridSize(int columnCount, int rowCount)
{
    columnCount = std::max(0, columnCount);
    rowCount = std::max(0, rowCount);
    // Everything that needs memory comes first, so that the axes never count cells that aren't there.
    std::vector<std::vector<MControlRef>> resized = cells;
    resized.resize(rowCount);
    for (std::vector<MControlRef>& row : resized)
        row.resize(columnCount);
    columns.entries.reserve(columnCount);
    rows.entries.resize(rowCount);
    columns.entries.resize(columnCount);
    cells = std::move(resized);
    active = {};
    grab.reset();
    Repaint();
}

void MSplitter::SetCell(int column, int row, MControl* control)
{
    cells.at(row).at(column) = control;
    if (control != nullptr) {
        control->ComputeLayoutMinimalSize();
        columns.entries[column].size = control->layout.ratio.x;
        rows.entries[row].size = control->layout.ratio.y;
    }
    Repaint();
}

void MSplitter::ComputeMinimalSizes()
{
    columns.separator = GetStyle().GetMetric(MLayoutSpace::VerticalSplitterSize);
    rows.separator = GetStyle().GetMetric(MLayoutSpace::HorizontalSplitterSize);
    for (MSplitterAxis* axis : { &columns, &rows })
        for (MSplitterAxis::Entry& entry : axis->entries)
            entry.minimum = 1;

    for (int row = 0; row < rows.Count(); ++row)
        for (int column = 0; column < columns.Count(); ++column) {
            const MControl* control = GetCell(column, row);
            const MSize needed = control != nullptr ? control->GetMinimalSize() : MSize{};
            columns.entries[column].minimum = std::max(columns.entries[column].minimum, needed.width + 1);
            rows.entries[row].minimum = std::max(rows.entries[row].minimum, needed.height + 1);
        }
}

MSize MSplitter::GetContentSize()
{
    ComputeMinimalSizes();
    return { columns.GetMinimalLength(), rows.GetMinimalLength() };
}

MStretchFlags MSplitter::GetStretchFlags() const
{
    MStretchFlags flags;
    for (const std::vector<MControlRef>& row : cells)
        for (const MControlRef& control : row)
            if (control && control->IsVisible())
                flags |= { control->layout.ratio.x > 0, control->layout.ratio.y > 0 };
    return flags;
}

void MSplitter::UpdateClientRectangle()
{
    MPanel::UpdateClientRectangle();
    if (IsCollapsed())
        return; // keep the proportions while there is no room
    ComputeMinimalSizes();
    columns.Distribute(GetClientRect().width);
    rows.Distribute(GetClientRect().height);
    for (int row = 0; row < rows.Count(); ++row)
        for (int column = 0; column < columns.Count(); ++column)
            if (MControl* control = GetCell(column, row))
                MLayout::PlaceControl(*control,
                    { columns.GetStart(column), rows.GetStart(row), columns.GetExtent(column), rows.GetExtent(row) });
}

void MSplitter::Paint(MDrawer& drawer)
{
    PaintSeparators(drawer, MAxis::Horizontal);
    PaintSeparators(drawer, MAxis::Vertical);
}

void MSplitter::PaintSeparators(MDrawer& drawer, MAxis axis) const
{
    const bool betweenColumns = axis == MAxis::Horizontal;
    const MSplitterAxis& lines = betweenColumns ? columns : rows;
    for (int i = 0; i < lines.Count() - 1; ++i) {
        MDrawState state = drawer.GetState();
        state.highlighted = i == (betweenColumns ? active.column : active.row);
        drawer.SetState(state);
        const int start = Along(axis, GetClientRect().Position()) + lines.GetSeparatorStart(i);
        const MRect area = SliceAlong(axis, GetClientRect(), start, lines.separator);
        if (betweenColumns)
            GetStyle().DrawVerticalSplitter(drawer, area, state.highlighted && grab);
        else
            GetStyle().DrawHorizontalSplitter(drawer, area, state.highlighted && grab);
    }
}

MSplitter::Separators MSplitter::HitTestSeparator(MPoint point) const
{
    if (!GetClientRect().Contains(point))
        return {};
    return { columns.FindSeparator(ToGrid(point).x), rows.FindSeparator(ToGrid(point).y) };
}

MStdCursor MSplitter::GetCursor(MPoint point) const
{
    const Separators hit = grab ? active : HitTestSeparator(point);
    if (hit.column)
        return hit.row ? MStdCursor::Size : MStdCursor::ArrowLeftRight;
    return hit.row ? MStdCursor::ArrowUpDown : MPanel::GetCursor(point);
}

bool MSplitter::OnEvent(const MSystemEvent& event)
{
    const MPoint point = FromWindow(event.position);
    switch (event.type) {
    case MSystemEvent::LeftDown:
        BeginDrag(point);
        return true;
    case MSystemEvent::MouseMove:
        if (grab)
            DragTo(point);
        else
            SetActive(HitTestSeparator(point));
        return true;
    case MSystemEvent::LeftUp:
    case MSystemEvent::MouseLeave:
        if (std::exchange(grab, {}))
            Invalidate();
        SetActive(event.type == MSystemEvent::LeftUp ? HitTestSeparator(point) : Separators{});
        return true;
    default:
        return MPanel::OnEvent(event);
    }
}

// Watches mouse moves here, since the control in a cell may consume them.
bool MSplitter::PreviewEvent(MControl* target, const MSystemEvent& event)
{
    if (event.type == MSystemEvent::MouseMove && target != nullptr && !grab)
        SetActive({});
    return MPanel::PreviewEvent(target, event);
}

void MSplitter::SetActive(Separators separators)
{
    if (std::exchange(active, separators) != separators)
        Invalidate();
}

void MSplitter::BeginDrag(MPoint point)
{
    SetActive(HitTestSeparator(point));
    if (!active.IsAny() || columns.Count() == 0 || rows.Count() == 0)
        return;
    grab = ToGrid(point)
        - MPoint{ columns.GetSeparatorStart(active.column.value_or(0)),
              rows.GetSeparatorStart(active.row.value_or(0)) };
    Invalidate();
}

void MSplitter::DragTo(MPoint point)
{
    const MPoint start = ToGrid(point) - *grab;
    if (active.column)
        columns.MoveSeparator(*active.column, start.x);
    if (active.row)
        rows.MoveSeparator(*active.row, start.y);
    Repaint();
}

void MSplitter::WriteHelp(MXMLElement& help) const
{
    MPanel::WriteHelp(help);
    WriteControlHelp(help, "Splitter", "Splitter is typically used to subdivide an area between multiple editors. ",
        { "<control>Drag a separator</control> to resize a row or column.",
            "<control>Drag a crossing of two separators</control> to resize all affected rows and columns." });
}

bool MSplitter::SaveState(MXMLElement& element) const
{
    MPanel::SaveState(element);
    SaveSizes(rows, rowName, element);
    SaveSizes(columns, columnName, element);
    return true;
}

void MSplitter::LoadState(const MXMLElement& element)
{
    MPanel::LoadState(element);
    LoadSizes(rows, rowName, element);
    LoadSizes(columns, columnName, element);
}

void MSplitter::LoadFromXml(const MXMLElement& element)
{
    MPanel::LoadFromXml(element);
    const MDescriptionReader reader(element);
    if (bool shown = false; reader.Read("background", shown))
        SetControlType(shown ? MControlType::Control : MControlType::NoBackground);
    int columnCount = 1, rowCount = 1;
    reader.ReadCount("columns", columnCount);
    reader.ReadCount("rows", rowCount);
    SetGridSize(columnCount, rowCount);

    int cell = 0;
    for (MControl* child : GetSubcontrols())
        if (!child->layout.overlay && cell < columns.Count() * rows.Count()) {
            SetCell(cell % columns.Count(), cell / columns.Count(), child);
            ++cell;
        }
}
