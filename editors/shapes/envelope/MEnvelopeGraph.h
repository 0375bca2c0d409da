#pragma once

#include "editors/shapes/envelope/MEditedEnvelope.h"
#include "editors/shapes/envelope/MEnvelopeView.h"
#include "gui/graphs/MGraphWithRanges.h"
#include "gui/window/input/MSystemEvent.h"

// Shows a live curve in a graph editor and lets the user edit it. MEnvelopeEditorControl is such an editor, ready-made;
// one with other axes takes the graph alone:
//
//     AddEnvelopeGraph(editor, settings.Part(&MAnalyzerSettings::prefilter));
class MEnvelopeGraph : public MGraphWithRanges {
public:
    explicit MEnvelopeGraph(const MLive<MEnvelope>& envelope);

    const MEnvelope& GetEnvelope() const { return *edited->curve; }
    // Shows the curve as it is now. A drag ends when somebody else has changed it.
    void Actualise();

    void UpdateTransform(MGraphEditor& host) override;
    void WriteHelp(MXMLElement& help) const override;
    bool Save(MXMLElement& element) const override;
    void Load(const MXMLElement& element) override;
    void Paint(MGraphEditor& host, MDrawer& drawer) override; // MEnvelopeGraphPainting.cpp
    bool ProcessEvent(MGraphEditor& host, const MSystemEvent& event) override; // MEnvelopeGraphInput.cpp
    std::optional<MStdCursor> GetCursor(const MGraphEditor& host, MPoint pixel) const override;

    const std::shared_ptr<MEditedEnvelope> edited;
    bool showFill = true;
    std::function<MString(const MEnvelope::Point&)> pointReadout; // the readout for a point; by default the host's

private:
    using Part = MEnvelopeView::Part;

    // A drag with the left button. If it has hit nothing, it selects the rectangle between two corners.
    struct Drag : MEnvelopeView::Hit {
        MPointD corner = {};
        MPointD opposite = {};
    };

    MEnvelopeView GetView() const;
    MPointD ToSnappedValue(MPoint pixel) const;
    void Change(const std::function<void(MEnvelope&)>& edit);
    MPointIndices GetPointsMeantBy(int index) const;

    bool OnPress(const MGraphEditor& host, const MSystemEvent& event, MPoint pixel);
    void OnMove(const MGraphEditor& host, const MSystemEvent& event, MPoint pixel);
    void OnDoubleClick(MPoint pixel);
    bool OnWheel(MPoint pixel, int notches);
    bool OnKey(const MSystemEvent& event);
    void AddPointAt(MPoint pixel);
    void ShowMenu(const MOnNotifyParams&);

    void ContinueStroke(MPoint pixel, MInputState held);
    void ContinueDrag(MPoint pixel, MInputState held);
    void EndDrag(bool isReleased);
    void DragPoints(MPoint pixel, bool isFine);
    void DragCurvature(MPoint pixel);
    void DragSmoothing(MPoint pixel);
    void DragSegment(MPoint pixel, bool isFine);
    MPointD GetFineDelta(MPoint pixel) const;

    void PaintMarks(MDrawer& drawer, const MEnvelopeView& view) const;
    MString GetReadout(const MGraphEditor& host) const;

    mutable MEnvelopeComputer computer;
    int shownChanges = -1;
    int foreignChanges = 0;
    std::size_t shownPointCount = 0;
    std::optional<Drag> drag;
    bool isPressOnGraph = false; // strokes and menus need a press that began on the graph
    bool hasErased = false; // the current press of the right button has erased points
    MPoint lastPixel;
    MEvent<MOnNotifyParams> menuRequest;
};

// Adds a graph to the editor, which owns it, takes its ranges, keeps it up to date, and posts onNotify when the user
// has changed the curve.
MEnvelopeGraph& AddEnvelopeGraph(MGraphEditor& editor, const MLive<MEnvelope>& envelope);
