#pragma once

#include "gui/graphs/MGraph.h"
#include "gui/graphs/MGraphAxis.h"
#include "gui/window/MControl.h"

class MZoomer;

// Shows graphs on top of each other, with axes, grid, zoom and readout, and hands them the mouse and the keys. The
// first graph lies on top, below those that are `onTop`, and what lies on top is asked first. Input is in
// MGraphEditorInput.cpp, painting in MGraphEditorPainting.cpp.
class MGraphEditor : public MControl {
public:
    // Whether the axes adopt the ranges of the added graph, if it is the only one.
    enum class TakeRanges { No, Yes };
    struct Margins {
        int left, top, right, bottom;
    };

    explicit MGraphEditor(MControl* parent, MString name = {});

    // CreateGraph adds a graph that the editor owns. AddGraph and InsertGraph add one that somebody else owns.
    template <typename Graph, typename... Arguments>
    Graph& CreateGraph(Arguments&&... arguments)
    {
        Graph& graph = AddOwnedObject(std::make_unique<Graph>(std::forward<Arguments>(arguments)...));
        AddGraph(graph);
        return graph;
    }
    void AddGraph(MGraph& graph, TakeRanges take = TakeRanges::No) { InsertGraph(int(graphs.size()), graph, take); }
    void InsertGraph(int index, MGraph& graph, TakeRanges take = TakeRanges::No);
    void RemoveGraph(MGraph& graph);
    const std::vector<MGraph*>& GetGraphs() const { return graphs; }
    // Invalidates only the graph area and a small margin around it, which is less to paint than with Invalidate.
    void InvalidateGraphs();

    Margins GetMargins() const;
    const MRect& GetGraphArea() const { return graphArea; }
    const MGraphRanges& GetView() const { return view; } // fractions of the whole axes
    void SetView(const MGraphRanges& wanted);
    // The transform for values that span `ranges` along the whole axes; by default, for fractions from 0 to 1.
    MGraphTransform GetTransform(const MGraphRanges& ranges = {}) const;
    // Takes the view from the zoomers and tells the graphs.
    void SetTransform();
    void ZoomInAt(MPoint point) { ZoomAt(point, true); }
    void ZoomOutAt(MPoint point) { ZoomAt(point, false); }
    // An axis without its zoomer can't be zoomed by the user.
    void ShowZoomers(bool x, bool y);

    // Snap to the nearest grid line, as last painted, or end of the axis. Argument and result are fractions of the
    // axis.
    double SnapX(double position) const;
    double SnapY(double position) const;
    bool CanSnapX() const { return !snapPositionsX.empty(); }
    bool CanSnapY() const { return !snapPositionsY.empty(); }

    MString FormatX(double value) const { return axisX.Format(value); }
    MString FormatY(double value) const { return axisY.Format(value); }
    MString FormatY2(double value) const { return axisY2.Format(value); }
    MString FormatPoint(MPointD value) const;

    // Graphs call this from Paint to have a text shown beside the mouse, above all graphs. A transparent colour stands
    // for the style's.
    void SetReadout(MString text, MColor color = {});
    MRect GetReadoutArea(const MDrawer& drawer) const; // where the readout set so far will be; empty without one
    void DrawReadout(MDrawer& drawer, const MString& text, MColor color = {}) const;
    MRect PlaceReadout(MPoint point, MSize boxSize) const; // beside the point, in the graph area
    MSize MeasureReadoutBox(const MFont& textFont, const MString& text) const;
    void DrawReadoutBox(MDrawer& drawer, const MString& text, MColor color, MColor background, const MFont& textFont,
        const MRect& box) const;

    MSize GetContentSize() override;
    MSize GetMinimalContentSize() override;
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }
    MStdCursor GetCursor(MPoint point) const override;
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;

    MGraphAxis axisX{ .labelSpacing = 60 };
    MGraphAxis axisY; // on the left
    MGraphAxis axisY2{ .showLabels = false }; // on the right; it has no grid
    std::function<MString(MPointD value)> pointFormatter; // the default shows X and Y on a line each
    int topMargin = 5; // at 100 %: room for what stands on the upper edge
    bool showAxisLines = true;
    bool showCrosshairReadout = false; // show the values under the mouse

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void UpdateClientRectangle() override;
    void Paint(MDrawer& drawer) override;

private:
    enum class Drag { None, ZoomRectangle, Panning, RightClick };

    MZoomer& AddZoomer(MLayout& strip, const char* zoomerName, MAxis direction);
    void OnZoom(const MOnNotifyParams&) { SetTransform(); }
    void TakeView();
    void ZoomAt(MPoint point, bool isInwards);
    bool CanZoom() const;

    bool HandleZoomGesture(const MSystemEvent& event);
    bool OfferToGraphs(const MSystemEvent& event);
    bool HandleKey(const MSystemEvent& event);
    void ZoomToRectangle();

    void PaintAxes(MDrawer& drawer);
    std::vector<double> PaintAxis(MDrawer& drawer, const MGraphAxis& axis, const MRect& strip, MAxis direction) const;
    void PaintGraphs(MDrawer& drawer);
    std::vector<MGraph*> ListFromTop() const;

    std::vector<MGraph*> graphs;
    MZoomer* zoomerX;
    MZoomer* zoomerY; // counts from the top
    MRect graphArea;
    MGraphRanges view;
    std::vector<double> snapPositionsX, snapPositionsY;

    MKey usedKey = MKey::None; // whose release belongs to a graph too
    Drag drag = Drag::None;
    MPointD dragStart, dragEnd; // fractions of the whole axes
    MString readoutText;
    MColor readoutColor;
};

// Draws the rubber band of a selection between two opposite corners.
void DrawSelectionRectangle(MDrawer& drawer, MPoint corner, MPoint opposite, MStdColor color = MStdColor::Blue);
