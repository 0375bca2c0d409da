#pragma once

#include "core/events/MEventTarget.h"
#include "gui/graphs/MGraphTransform.h"
#include "gui/style/StyleNames.h"
#include "gui/window/MControlRef.h"
#include "values/geometry/MColor.h"

#include <optional>

class MDrawer;
class MGraphEditor;
class MXMLElement;
struct MSystemEvent;

// A curve, a set of points or a picture over two axes. It is no control: an MGraphEditor, its host, paints it and hands
// it the mouse. Pixels are the host's. A graph that is destroyed leaves its host.
class MGraph : public MEventTarget {
public:
    class MOverlayPainter;

    MGraph() = default;
    ~MGraph() override;

    // The graph's colour with its opacity applied. Its alpha is at least 1, since 0 would mean "no colour" to callers.
    virtual MColor GetColor(const MDrawer& drawer) const;
    virtual MGraphRanges GetRanges() const { return {}; }

    // The drawer is not clipped to the graph area, so that points on its edge can be whole.
    virtual void Paint(MGraphEditor& /*host*/, MDrawer&) { }
    // Returns true when the event is consumed. Its position is in window coordinates: see MControl::FromWindow.
    // MouseLeave and Hidden, which end a drag without a release, reach every graph, also one that is hidden or
    // disabled.
    virtual bool ProcessEvent(MGraphEditor& /*host*/, const MSystemEvent&) { return false; }
    virtual std::optional<MStdCursor> GetCursor(const MGraphEditor& /*host*/, MPoint) const { return {}; }
    virtual void WriteHelp(MXMLElement&) const { }
    // Called when the graph has been added, and when the host's view or graph area has changed.
    virtual void UpdateTransform(MGraphEditor& /*host*/) { }

    // Called only in windows that save their values. Save returns false when it has written nothing.
    virtual bool Save(MXMLElement&) const { return false; }
    virtual void Load(const MXMLElement&) { }

    MGraphEditor* GetHost() const; // null before it is added, and when the host is gone
    void Invalidate(); // repaints the host, or only the graph's own overlay

    bool enabled = true; // the graph gets input only while it is enabled and visible
    bool visible = true;
    bool onTop = false; // painted after all graphs without this flag
    bool ownOverlay = false; // painted by a control of its own above the host; set it before the graph is added

    MStdColor colorId = MStdColor::Shape;
    MColor color; // takes precedence over colorId, unless it is transparent
    float opacity = 1;

private:
    friend class MGraphEditor;

    MControlRef hostControl;
    MControlRef overlayPainter;
};
