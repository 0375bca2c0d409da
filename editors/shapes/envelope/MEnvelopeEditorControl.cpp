#include "editors/shapes/envelope/MEnvelopeEditorControl.h"

#include "editors/presets/MPresetUI.h"
#include "editors/shapes/envelope/PaintEnvelope.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/window/Rules.h"

namespace {

MAxisRenderer MakePercentScale(MGraphRange range)
{
    constexpr MGraphRange sensible{ -100, 100 }; // a document may bring any range
    return MAxisRendererPercents(MGraphTransform::Round(100 * sensible.Clamp(range.min)),
        MGraphTransform::Round(100 * sensible.Clamp(range.max)), 20);
}

} // namespace

MEnvelopeEditorControl::MEnvelopeEditorControl(MControl* parent, MString name, const MLive<MEnvelope>& envelope)
    : MPanel(parent, std::move(name), Frame::Shown)
    , graphEditor(AddClient<MGraphEditor>("Graph"))
    , graph(AddEnvelopeGraph(graphEditor, envelope))
{
    graphEditor.layout.minimalClientSize = { 300, 200 };
    onNotify.ConnectEvent(graphEditor.onNotify);
    FollowChange(
        graphEditor, [this] { return graph.GetRanges(); },
        [this](const MGraphRanges& ranges) {
            graphEditor.axisX.renderer = MakePercentScale(ranges.x);
            graphEditor.axisY.renderer = MakePercentScale(ranges.y);
            graph.edited->defaultFirstY = ranges.y.min;
            graph.edited->defaultLastY = ranges.y.max;
        });

    const auto store = [edited = graph.edited](const MXMLDocument& preset) { return edited->StorePreset(preset); };
    AddPresetBar(*this, { MPresetKind::Envelope(), store }, { .preview = MakePresetPreview(graph.edited) });
}
