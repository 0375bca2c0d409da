#include "gui/graphs/MGraphEditor.h"

#include "core/text/MFormat.h"
#include "gui/controls/MZoomer.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/graphs/MOverlayPainter.h"
#include "gui/style/MStyle.h"
#include "gui/window/layouts/MLayoutCorner.h"
#include "io/xml/MXMLElement.h"

#include <algorithm>
#include <functional>

namespace {

constexpr double narrowestView = 1e-8;

// A state file may have given the zoomer any range at all.
MGraphRange ReadZoomer(MZoomer& zoomer)
{
    if (const MZoomer::View& stored = zoomer.GetView(); stored.minimum != 0 || stored.maximum != 1)
        zoomer.SetAll({});
    return { zoomer.GetView().start, zoomer.GetView().start + zoomer.GetView().length };
}

double SnapToNearest(const std::vector<double>& positions, double position)
{
    if (positions.empty())
        return position;
    const auto above = std::lower_bound(positions.begin() + 1, positions.end() - 1, position);
    return position - above[-1] < *above - position ? above[-1] : *above;
}

MString GetGraphElementName(std::size_t index)
{
    return Format("graph{0}", static_cast<int>(index));
}

} // namespace

MGraphEditor::MGraphEditor(MControl* parent, MString name)
    : MControl(parent, std::move(name))
{
    options.showPressed = false;
    options.textShadow = false;
    SetControlType(MControlType::Control);
    MLayoutCorner& frame = AddLayout<MLayoutCorner>();
    zoomerX = &AddZoomer(frame.bottom, "ZoomerX", MAxis::Horizontal);
    zoomerY = &AddZoomer(frame.right, "ZoomerY", MAxis::Vertical);
}

MZoomer& MGraphEditor::AddZoomer(MLayout& strip, const char* zoomerName, MAxis direction)
{
    MZoomer& zoomer = strip.Add<MZoomer>(zoomerName, direction);
    zoomer.options.stateIsView = true;
    zoomer.layout.border = direction == MAxis::Horizontal ? MPoint{ ScaleX(3), 0 } : MPoint{ 0, ScaleY(3) };
    zoomer.minimalPage = narrowestView;
    zoomer.onNotify.Connect(this, &MGraphEditor::OnZoom);
    return zoomer;
}

void MGraphEditor::InsertGraph(int index, MGraph& graph, TakeRanges take)
{
    if (MGraphEditor* former = graph.GetHost())
        former->RemoveGraph(graph);
    graphs.insert(graphs.begin() + std::clamp(index, 0, int(graphs.size())), &graph);
    graph.hostControl = this;
    if (take == TakeRanges::Yes && graphs.size() == 1) {
        axisX.range = graph.GetRanges().x;
        axisY.range = graph.GetRanges().y;
    }
    if (graph.ownOverlay)
        graph.overlayPainter = &Add<MGraph::MOverlayPainter>(graph);
    graph.UpdateTransform(*this);
    Repaint();
}

void MGraphEditor::RemoveGraph(MGraph& graph)
{
    if (std::erase(graphs, &graph) == 0)
        return;
    graph.hostControl = {};
    delete graph.overlayPainter.Get();
    Invalidate();
}

std::vector<MGraph*> MGraphEditor::ListFromTop() const
{
    std::vector<MGraph*> ordered = graphs;
    std::stable_partition(ordered.begin(), ordered.end(), std::mem_fn(&MGraph::onTop));
    return ordered;
}

void MGraphEditor::InvalidateGraphs()
{
    constexpr int overhang = 14; // of a point on the edge
    InvalidateRect(graphArea.Shrunk(-ScaleX(overhang), -ScaleY(overhang)).Intersected(GetClientRect()));
}

MGraphEditor::Margins MGraphEditor::GetMargins() const
{
    constexpr int labelWidth = 41;
    const int forLabels = GetStyle().ResizeForText(labelWidth);
    return { .left = axisY.showLabels ? forLabels : ScaleX(5),
        .top = ScaleY(topMargin),
        .right = axisY2.showLabels ? forLabels : ScaleX(5),
        .bottom = ScaleY(axisX.showLabels ? 17 : 5) };
}

MSize MGraphEditor::GetContentSize()
{
    const Margins margins = GetMargins();
    return { margins.left + ScaleX(axisX.labelSpacing) + margins.right,
        margins.top + ScaleY(axisY.labelSpacing) + margins.bottom };
}

MSize MGraphEditor::GetMinimalContentSize()
{
    return GetContentSize() + MSize{ ScaleX(96), ScaleY(96) };
}

void MGraphEditor::UpdateClientRectangle()
{
    MControl::UpdateClientRectangle();
    const MRect& client = GetClientRect();
    const Margins margins = GetMargins();
    graphArea = MRect::FromEdges(client.left + margins.left, client.top + margins.top, client.Right() - margins.right,
        client.Bottom() - margins.bottom);
    const MRect overlayArea = MRect::FromEdges(graphArea.left - 2, client.top, client.Right(), graphArea.Bottom() + 2);
    for (MGraph* graph : graphs)
        if (graph->overlayPainter)
            graph->overlayPainter->Place(graphArea.IsEmpty() ? MRect{} : overlayArea);
    TakeView();
}

MGraphTransform MGraphEditor::GetTransform(const MGraphRanges& ranges) const
{
    return { { ranges.x.Part(view.x), ranges.y.Part(view.y) }, graphArea };
}

void MGraphEditor::TakeView()
{
    const MGraphRange fromTop = ReadZoomer(*zoomerY);
    view = { ReadZoomer(*zoomerX), { 1 - fromTop.max, 1 - fromTop.min } };
    for (MGraph* graph : graphs)
        graph->UpdateTransform(*this);
}

void MGraphEditor::SetTransform()
{
    TakeView();
    Invalidate();
}

void MGraphEditor::SetView(const MGraphRanges& wanted)
{
    zoomerX->SetAll({ .start = wanted.x.min, .length = wanted.x.Length() });
    zoomerY->SetAll({ .start = 1 - wanted.y.max, .length = wanted.y.Length() });
    SetTransform();
}

void MGraphEditor::ZoomAt(MPoint point, bool isInwards)
{
    const MPointD center = GetTransform().ToValue(point);
    const auto zoom = isInwards ? &MZoomer::ZoomInAt : &MZoomer::ZoomOutAt;
    if (zoomerX->IsVisible())
        (zoomerX->*zoom)(center.x, MNotify::No);
    if (zoomerY->IsVisible())
        (zoomerY->*zoom)(1 - center.y, MNotify::No);
    SetTransform();
}

void MGraphEditor::ShowZoomers(bool x, bool y)
{
    zoomerX->SetVisible(x);
    zoomerY->SetVisible(y);
    Repaint();
}

bool MGraphEditor::CanZoom() const
{
    return zoomerX->IsVisible() || zoomerY->IsVisible();
}

double MGraphEditor::SnapX(double position) const
{
    return SnapToNearest(snapPositionsX, position);
}

double MGraphEditor::SnapY(double position) const
{
    return SnapToNearest(snapPositionsY, position);
}

MString MGraphEditor::FormatPoint(MPointD value) const
{
    return pointFormatter ? pointFormatter(value) : FormatX(value.x) + "\n" + FormatY(value.y);
}

void MGraphEditor::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    WriteControlHelp(help, "Graph editor", "Graph editor will show and edit one or more graphs.");
    if (CanZoom())
        AddHelpHint(help, "<control>Zoomers</control> below and on the right control zoom and position of the view.");
    if (zoomerX->IsVisible() && zoomerY->IsVisible()) {
        AddHelpHint(help,
            "<control>Mouse wheel</control> zooms in or out. Alternatively you can zoom in using <control>Alt + right "
            "button double click</control> and out using <control>Alt + left button double click</control>. You can "
            "also use keyboard <control>numbers 0 to 9</control> to quickly set zoom level.");
        AddHelpHint(help,
            "<control>Drag a rectangle using the left mouse button while holding Alt</control> zooms into the selected "
            "rectangle if possible.");
        AddHelpHint(help,
            "<control>Drag using the left mouse button while holding Alt and Ctrl</control> to scroll the view. This "
            "is not possible when zoomed all the way out.");
    }
    for (const MGraph* graph : graphs)
        graph->WriteHelp(help);
}

bool MGraphEditor::SaveState(MXMLElement& element) const
{
    bool written = MControl::SaveState(element);
    for (std::size_t i = 0; i < graphs.size(); ++i)
        written |= graphs[i]->Save(element.GetOrAddSubItem(GetGraphElementName(i)));
    return written;
}

void MGraphEditor::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    for (std::size_t i = 0; i < graphs.size(); ++i)
        if (const MXMLElement* stored = element.FindSubItem(GetGraphElementName(i)))
            graphs[i]->Load(*stored);
    SetTransform();
}
