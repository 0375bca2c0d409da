#pragma once

#include "gui/style/MCaptionLayout.h"
#include "gui/style/MControlLook.h"

#include <algorithm>
#include <optional>

class MAlphaMask;
class MDrawer;
class MFont;
struct MCursor;

// The look of everything. Controls hold no colours, fonts, pictures or sizes of their own: they ask their window's
// style, and let it paint their frames. All places are in the control's own coordinates. For the GUI thread only.
class MStyle {
public:
    struct ClientRectangles {
        MRect outer;
        MRect inner;
    };

    struct ScrollBarSizes {
        int arrow = 0; // the length of the arrow at each end
        int minimalThumb = 0;
    };

    // A row of a list, tree or menu.
    struct Item {
        bool enabled = true;
        bool selected = false;
        bool highlighted = false;
    };

    MStyle() = default;
    MStyle(const MStyle&) = delete;
    MStyle& operator=(const MStyle&) = delete;
    virtual ~MStyle() = default;

    // These objects stay where they are for as long as the style lives; when its look changes, they show the new one.
    virtual const MBitmap& GetIcon(MStdIcon id) const = 0;
    virtual const MBitmap& GetBitmap(MStdBitmap id) const = 0;
    virtual const MFont& GetFont(MStdFont id) const = 0;
    virtual const MCursor& GetCursor(MStdCursor id) const = 0;

    // A colour as the style defines it, and as a control shows it in its current state.
    virtual MColor GetColor(MStdColor id) const = 0;
    virtual MColor GetColor(MStdColor id, const MControlLook& control) const = 0;
    virtual MColor ApplyStateAlpha(MColor color, MDrawState state) const = 0;
    // Whether controls of a type, and those in them, are light on dark. Without a value, the control's parent decides.
    virtual std::optional<bool> InvertsColors(MControlType type) const = 0;
    virtual std::uint8_t GetTextShadowAlpha(MControlType type) const = 0;

    // Metrics and the sizes below are pixels already; Resize makes pixels of a size that was designed for 100 %.
    virtual int GetMetric(MLayoutSpace id) const = 0;
    virtual int ResizeX(int size) const = 0;
    virtual int ResizeY(int size) const = 0;
    MSize Resize(MSize size) const { return { ResizeX(size.width), ResizeY(size.height) }; }
    // For the width of what holds text: letters get wider with their height.
    int ResizeForText(int width) const { return std::max(ResizeX(width), ResizeY(width)); }
    // This style at a smaller size, for a window that has no room on its monitor. It lives as long as this one and
    // changes with it. Null where the style gets no smaller.
    virtual MStyle* GetSmaller(double) { return nullptr; }

    // Geometry. Borders stand on both sides and leave the caption out; ClientToControlSize counts it too.
    virtual MSize AddBorders(const MControlLook& control, MSize size) const = 0;
    virtual MSize RemoveBorders(const MControlLook& control, MSize size) const = 0;
    virtual MSize ClientToControlSize(const MControlLook& control, MSize client) const = 0;
    virtual ClientRectangles GetClientRectangles(const MControlLook& control) const = 0;
    virtual MSize GetMinimalClientSize(const MControlLook& control) const = 0;
    virtual MSize GetDefaultControlSize(MControlType type) const = 0;
    virtual MSize GetCollapsedSize(const MControlLook& control) const = 0;
    virtual bool IsPointInControl(const MControlLook& control, MPoint point) const = 0;
    virtual bool IsPointInCaption(const MControlLook& control, MPoint point) const = 0;
    // A style whose windows aren't rectangles draws their shape into the mask, which is empty on entry.
    virtual void GetWindowRegion(const MControlLook& /*window*/, MAlphaMask& /*shape*/) const { }
    // Null for a control that has no caption, or whose type can't show one.
    virtual const MCaptionLayout* GetCaptionLayout(const MControlLook& control) const = 0;

    // Shifts the content rectangle of a pressed button.
    virtual MRect AdjustContentRectangle(const MControlLook& control, const MRect& content) const = 0;
    // The value for a horizontal position on a tracker; below 0 or above 1 beyond the ends of the track.
    virtual double TrackerPositionToValue(const MControlLook& control, int x) const = 0;
    // The strip for typing a value; empty when none is shown.
    virtual MRect GetTrackerValueRectangle(const MControlLook& control) const = 0;
    // Sizes by which a scroll bar computes its thumb and follows the mouse.
    virtual ScrollBarSizes GetScrollBarSizes(MControlType type) const = 0;
    virtual MStdCursor GetScrollBarCursor(const MControlLook& control, MPoint point) const = 0;

    // Paints background and frame, including a caption's bar, a tracker's bar, a dial's pointer, a check mark or a
    // thumb.
    virtual void PaintControl(const MControlLook& control, MDrawer& drawer) const = 0;

    // Parts of controls, in the drawer's state unless they are given one.
    virtual void DrawItemCheckBox(MDrawer& drawer, const MRect& area, MCheckBoxState state) const = 0;
    virtual void DrawItemBackground(MDrawer& drawer, const MRect& area, MControlType owner, Item item) const = 0;
    virtual void DrawTreeExpander(MDrawer& drawer, const MRect& area, MPoint center, bool expanded) const = 0;
    virtual void DrawTreeLine(MDrawer& drawer, MPoint from, MPoint to) const = 0;
    // The background of a frameless button that is hovered, pressed or switched on.
    virtual void DrawFlatButton(MDrawer& drawer, const MRect& area, MDrawState state) const = 0;
    virtual void DrawTab(MDrawer& drawer, const MRect& area, bool selected) const = 0;
    virtual void DrawMenuBarItem(MDrawer& drawer, const MRect& area, Item item) const = 0;
    // A vertical splitter separates a left from a right side.
    virtual void DrawVerticalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const = 0;
    virtual void DrawHorizontalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const = 0;
};
