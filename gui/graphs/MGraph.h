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

    // With the opacity. Never quite transparent, which would mean "no colour" to whoever it is handed to.
    virtual MColor GetColor(const MDrawer& drawer) const;
    virtual MGraphRanges GetRanges() const { return {}; }

    // The drawer is not clipped to the graph area, so that points on its edge can be whole.
    virtual void Paint(MGraphEditor& /*host*/, MDrawer&) { }
    // True when it is used up. The position is in the window: see MControl::FromWindow. MouseLeave and Hidden, which
    // end a drag without a release, reach every graph, also one that is hidden or disabled.
    virtual bool ProcessEvent(MGraphEditor& /*host*/, const MSystemEvent&) { return false; }
    virtual std::optional<MStdCursor> GetCursor(const MGraphEditor& /*host*/, MPoint) const { return {}; }
    virtual void WriteHelp(MXMLElement&) const { }
    // It has been added, or the host's view or graph area has changed.
    virtual void UpdateTransform(MGraphEditor& /*host*/) { }

    // Only in windows that save their values. False when nothing was written.
    virtual bool Save(MXMLElement&) const { return false; }
    virtual void Load(const MXMLElement&) { }

    MGraphEditor* GetHost() const; // null before it is added, and when the host is gone
    void Invalidate(); // the host, or only the graph's own overlay

    bool enabled = true; // gets input, while it is visible too
    bool visible = true;
    bool onTop = false; // painted after all that aren't
    bool ownOverlay = false; // painted by a control of its own above the host; set it before the graph is added

    MStdColor colorId = MStdColor::Shape;
    MColor color; // goes before colorId, unless it is transparent
    float opacity = 1;

private:
    friend class MGraphEditor;

    MControlRef hostControl;
    MControlRef overlayPainter;
};
