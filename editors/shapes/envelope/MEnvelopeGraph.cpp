#include "editors/shapes/envelope/MEnvelopeGraph.h"

#include "gui/controls/WriteControlHelp.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/window/Rules.h"

namespace {

void OverrideUnits(MGraphAxis& axis, int units)
{
    axis.rendererOverride.reset();
    if (units >= 3 && units <= 100)
        axis.rendererOverride = MAxisRendererIntegers(1, units);
}

} // namespace

MEnvelopeGraph::MEnvelopeGraph(const MLive<MEnvelope>& envelope)
    : edited(std::make_shared<MEditedEnvelope>(envelope))
{
    menuRequest.Connect(this, &MEnvelopeGraph::ShowMenu);
    Actualise();
}

MEnvelopeGraph& AddEnvelopeGraph(MGraphEditor& editor, const MLive<MEnvelope>& envelope)
{
    MEnvelopeGraph& graph = editor.CreateGraph<MEnvelopeGraph>(envelope);
    editor.onNotify.ConnectEvent(graph.edited->onChange);
    Follow(editor, [&graph] { graph.Actualise(); });
    editor.prepareTakeBack = [edited = graph.edited] {
        return [edited, before = *edited->curve, loads = edited->curve.CountForeignChanges()] {
            if (edited->curve.CountForeignChanges() == loads)
                edited->Change([&](MEnvelope& curve) { curve = before; });
        };
    };
    return graph;
}

void MEnvelopeGraph::Actualise()
{
    const int changes = edited->curve.Follow();
    if (changes == shownChanges)
        return;
    const MEnvelope& envelope = GetEnvelope();
    const int count = edited->curve.CountForeignChanges();
    const bool isForeign = std::exchange(foreignChanges, count) != count;
    // A drag holds an index, which means nothing in another curve.
    if (drag && (isForeign || envelope.points.size() != shownPointCount)) {
        drag.reset();
        isPressOnGraph = false;
    }
    computer.Prepare(envelope);
    ranges = { { envelope.minX, envelope.maxX }, { envelope.minY, envelope.maxY } };
    if (MGraphEditor* host = GetHost()) {
        UpdateTransform(*host);
        host->Invalidate();
    }
    shownChanges = changes;
    shownPointCount = envelope.points.size();
}

void MEnvelopeGraph::UpdateTransform(MGraphEditor& host)
{
    if (host.GetGraphs().size() == 1) {
        host.axisX.range = ranges.x;
        host.axisY.range = ranges.y;
    }
    OverrideUnits(host.axisX, GetEnvelope().overrideUnitsX);
    OverrideUnits(host.axisY, GetEnvelope().overrideUnitsY);
}

void MEnvelopeGraph::Change(const std::function<void(MEnvelope&)>& edit)
{
    edited->Change(edit);
    Actualise();
}

MEnvelopeView MEnvelopeGraph::GetView() const
{
    return { GetEnvelope(), computer, GetTransform(), GetHost()->ScaleX(100) / 100.0 };
}

MPointD MEnvelopeGraph::ToSnappedValue(MPoint pixel) const
{
    MPointD value = GetTransform().ToValue(pixel);
    if (GetEnvelope().snapToGridX)
        value.x = ranges.x.At(GetHost()->SnapX(ranges.x.FractionOf(value.x)));
    if (GetEnvelope().snapToGridY)
        value.y = ranges.y.At(GetHost()->SnapY(ranges.y.FractionOf(value.y)));
    return { ranges.x.Clamp(value.x), ranges.y.Clamp(value.y) };
}

// A selected point stands for the whole selection.
MPointIndices MEnvelopeGraph::GetPointsMeantBy(int index) const
{
    const bool isSelected = GetEnvelope().points[index].Has(MEnvelope::Point::Selected);
    return isSelected ? GetSelectedPoints(GetEnvelope()) : MPointIndices{ index };
}

bool MEnvelopeGraph::Save(MXMLElement& element) const
{
    MEnvelope(GetEnvelope()).Store(MXMLDocument::Save(element));
    return true;
}

void MEnvelopeGraph::Load(const MXMLElement& element)
{
    MXMLElement stored = element;
    Change([&](MEnvelope& envelope) { envelope.Store(MXMLDocument::Load(stored)); });
}

void MEnvelopeGraph::WriteHelp(MXMLElement& help) const
{
    for (const char* hint : {
             "<control>Left mouse button</control> can be used to select points. If there is a <i>point</i>, you can "
             "move it (or the entire selection) by dragging it. If there is a <i>curvature circle</i>, you can set the "
             "tension by dragging it. If there is a <i>line</i>, you can drag both edge points of it. If there is a "
             "<i>smoothing controller</i>, you can drag its size. Hold <control>Shift</control> to drag more "
             "accurately. Hold <control>Ctrl</control> to create a new point and remove any points above or below. "
             "<control>Esc</control> takes the drag back.",
             "<control>Left mouse button double click</control> can be used to create a new point. If there is a "
             "<i>point</i>, it will be removed instead. If there is a <i>curvature circle</i>, zero tension will be "
             "set. If there is a <i>smoothing controller</i>, zero size will be set.",
             "<control>Right mouse button</control> shows a context menu relevant to object under the cursor or the "
             "entire selection. Hold <control>Ctrl</control> to create or remove any points above or below.",
             "<control>Middle mouse button</control> drag creates a new point and removes any points above or below. "
             "It is equal to holding Ctrl and dragging using left mouse button.",
             "<control>Mouse wheel</control> over a point modifies its smoothing controller. If the point is selected, "
             "the entire selection is modified.",
             "<control>Ctrl+A</control> selects all points. <control>Delete</control> deletes all selected points.",
         })
        AddHelpHint(help, hint);
}
