#pragma once

#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "gui/style/MControlLook.h"
#include "gui/window/MControlOptions.h"
#include "gui/window/MControlRef.h"
#include "gui/window/input/MKeyboardShortcut.h"
#include "gui/window/input/MOnClickParams.h"
#include "gui/window/input/MSystemEvent.h"
#include "gui/window/layouts/MLayout.h"
#include "gui/window/layouts/MLayoutSettings.h"
#include "values/geometry/MColor.h"

#include <memory>

class MContentData;
class MDrawer;
class MDrawerUsingStyle;
class MStringList;
class MStyle;
class MTopLevel;

// The buttons that a caption may show.
struct MCaptionButtons {
    bool close = true;
    bool maximize = true;
    bool minimize = true;
    bool help = true;

    bool operator==(const MCaptionButtons&) const = default;
};

// The way in which help was asked for. Where there is none, F1 (Silent) does nothing and a help button (Explicit) shows
// a message.
enum class MHelpRequest { Silent, Explicit };

// Everything in a window, and the window itself: the control without a parent. What only a window has is in its
// MTopLevel. Controls belong to the GUI thread alone and so take no locks; other threads post an event or use an
// MControlInvalidator.
//
// Points and rectangles are in the control's own coordinates unless stated otherwise; those of events are in the
// window's. Each heading below names its source file.
class MControl : public MEventTarget {
public:
    // The parent owns and deletes its children. A control that is destroyed earlier removes itself from parent and
    // layout.
    explicit MControl(MControl* parent, MString name = {});
    ~MControl() override;
    MControl(const MControl&) = delete;
    MControl& operator=(const MControl&) = delete;

    // ---- The tree (MControl.cpp)

    // Add and AddClient create a child from the arguments of its constructor after the parent. Add leaves it unplaced;
    // AddClient lets it fill what the layouts leave. MLayout::Add creates children that a layout places.
    template <typename Control, typename... Arguments>
    Control& Add(Arguments&&... arguments);
    template <typename Control, typename... Arguments>
    Control& AddClient(Arguments&&... arguments);
    template <typename Layout, typename... Arguments>
    Layout& AddLayout(Arguments&&... arguments);

    const MString& GetName() const { return name; } // may be empty
    MControl* GetParent() const { return parent; }
    const std::vector<MControl*>& GetSubcontrols() const { return subcontrols; } // oldest first
    MControl* FindControl(const MString& wanted) const; // the first descendant of that name
    bool Contains(const MControl* control) const; // true for this control and its descendants
    MControl* GetChildTowards(const MControl* descendant) const;
    bool IsWindow() const { return parent == nullptr; }
    MControl& GetWindow() const;
    MTopLevel& GetTopLevel() const { return topLevel; }

    // Deletes all layouts, and the children from index `from` on. Unless that is 0, those with options.keepOnRebuild
    // stay. Returns true when a deleted child had the focus.
    bool DeleteChildren(int from = 0);
    MControl* GetClientControl() const { return clientControl; }
    void SetClientControl(MControl* child);
    const std::vector<std::unique_ptr<MLayout>>& GetLayouts() const { return layouts; }
    void MoveLayoutToFront(MLayout& moved);
    void DeleteLayouts();

    // Objects that live as long as the control: values, menus, caption buttons (see MAccessory).
    template <typename Object>
    Object& AddOwnedObject(std::unique_ptr<Object> object);
    template <typename Object>
    std::vector<Object*> GetOwnedObjects() const;
    void DeleteOwnedObjects();

    // ---- Properties (MControlProperties.cpp)

    bool IsVisible() const { return visible; }
    bool IsShown() const; // it and all its ancestors are visible, and it has a size
    void SetVisible(bool newVisible);
    bool IsEnabled() const; // it and all its ancestors are enabled
    void SetEnabled(bool newEnabled);
    bool IsCollapsed() const { return collapsed; }
    void SetCollapsed(bool newCollapsed);
    void ToggleCollapsed() { SetCollapsed(!collapsed); }

    MControlType GetControlType() const { return type; }
    void SetControlType(MControlType newType);
    MStdFont GetFont() const { return font; }
    void SetFont(MStdFont newFont);
    // Makes this a default control: it gets a bold font, and its WindowEventHook sees the keys that nobody has handled.
    void SetDefaultControl();
    bool IsDefaultControl() const;

    const MString& GetCaption() const { return caption; }
    MCaptionType GetCaptionType() const { return captionType; }
    void SetCaption(const MString& text, MCaptionType newType = MCaptionType::Normal);
    void SetCaptionType(MCaptionType newType);
    void SetCaptionContent(const MContentData& content); // shown in place of the text until the next SetCaption
    MCaptionButtons GetCaptionButtons() const { return captionButtons; }
    void SetCaptionButtons(MCaptionButtons buttons);

    const MString& GetHelpText() const { return helpText; } // markup
    void SetHelpText(MString text) { helpText = std::move(text); }
    bool HasHelp() const; // whether a help button would have anything to show
    virtual bool HasOwnHelp() const { return false; }
    virtual void WriteHelp(MXMLElement& help) const;
    void ShowHelp(MHelpRequest request);

    // Starts or restarts a timer that calls OnTimer at this interval.
    void SetTimer(int milliseconds);
    void StopTimer() { SetTimer(0); }

    virtual void PostNotify();
    virtual void SendNotify();

    // ---- Place (MControlArrange.cpp)

    MPoint GetPosition() const { return position; }
    MSize GetSize() const; // the size as shown, which is smaller while collapsed
    MSize GetExpandedSize() const { return size; }
    // These two only store the place, without arranging or painting; they are for layout code. The position of a child
    // that no layout places is relative to the parent's client rectangle.
    void SetPosition(MPoint newPosition) { position = newPosition; }
    void Place(const MRect& rectangle);
    bool IsLayoutPlaced() const;

    MRect GetRectangleInParent() const;
    MRect GetRectangleInWindow() const { return MRect::At(windowOrigin, GetSize()); }
    MPoint FromWindow(MPoint point) const { return point - windowOrigin; }
    MPoint ToWindow(MPoint point) const { return point + windowOrigin; }
    MPoint GetScreenOrigin() const;

    // The control's rectangles, as of the last arranging.
    const MRect& GetLayoutRect() const { return layoutRect; } // inside frame and caption
    const MRect& GetClientRect() const { return clientRect; } // what the layouts left of the layout rectangle
    const MRect& GetInnerRect() const { return innerRect; } // where its content stands and clicks count
    const MRect& GetVisibleRect() const { return visibleRect; } // the part that its ancestors don't clip
    MRect GetContentRectangle() const; // the inner rectangle, shifted as for a pressed button

    // Arranges the control and its descendants. Does nothing until the window is ready.
    void UpdateNow();

    // Hit tests, with points in window coordinates. Where children overlap, the older one wins.
    bool HitTestPoint(MPoint point) const;
    MControl* FindChildAt(MPoint point) const;
    MControl& FindDeepestChildAt(MPoint point);

    // ---- Size (MControlSize.cpp)

    // Resizes the control and updates what depends on it: the parent is arranged again, a window changes on the screen.
    void SetSize(MSize newSize);
    MSize GetMinimalSize() const { return minimalSize; }
    void SetMinimalSize(MSize newSize) { minimalSize = newSize; }
    void ApplyStyleDefaultSize();
    void ApplyStyleDefaultSizeTree();
    // The size pass: from the innermost control up, each computes its minimal size and grows to it.
    void ComputeLayoutMinimalSize();
    // Computes the minimal size of this control alone, from its children's current sizes, and grows to it.
    virtual void AdaptSize();
    void AdaptSizeTree();

    virtual MSize GetContentSize() { return {}; }
    virtual MSize GetMinimalContentSize() { return GetContentSize(); }
    virtual MStretchFlags GetStretchFlags() const;
    // For plastic controls, whose height depends on their width as that of wrapped text does: the content's height for
    // a given width (Horizontal), or its width for a given height. ComputePlasticExtent includes the frame.
    virtual int ComputePlasticControlSize(MAxis given, int extent);
    int ComputePlasticExtent(MAxis given, int extent);

    // ---- Painting (MControlPainting.cpp)

    // Mark the control, or an area of it, to be painted with the window's next update.
    void Invalidate() { InvalidateRect(visibleRect); }
    void InvalidateRect(const MRect& area);
    // Arranges the control again and invalidates it.
    void Repaint();
    // Paints what is invalid in the window before it returns.
    void UpdateWindowNow();
    // Call it when the data that the control shows has changed.
    virtual void Actualise() { Invalidate(); }

    MStyle& GetStyle() const;
    virtual MDrawState GetDrawState() const;
    // The control as the style sees it; subclasses add their value, mark or thumb. It is also called for geometry, so
    // it has to be cheap.
    virtual MControlLook GetLook() const;
    virtual MColor GetColor(MStdColor id) const;
    int ScaleX(int designed) const;
    int ScaleY(int designed) const;
    // Makes a drawer for measuring, which draws nowhere.
    MDrawerUsingStyle CreateDrawer() const;

    // ---- Input (MControlInput.cpp)

    // Passes an event down to the control that it is for. True when it was handled.
    bool ProcessSystemEvent(const MSystemEvent& event);

    bool CanTakeFocus() const;
    void SetFocus();
    void FocusNext();
    void FocusPrevious();
    bool HasFocus() const; // true when this control or a descendant has it
    bool IsFocusedControl() const;

    bool TakesMouse() const { return options.acceptsInput && IsEnabled() && IsShown(); }
    bool IsHovered() const;
    bool IsPressed(MMouseButton button) const;
    // A press captures the mouse by itself, and the release lets it go.
    void SetCapture();
    void ReleaseCapture();
    bool HasCapture() const;

    MPoint GetCursorPosition() const;
    bool SetCursorPosition(MPoint point); // false in tablet mode, where a pen or finger can't be moved
    virtual MStdCursor GetCursor(MPoint point) const;
    virtual bool IsClickable(MPoint point) const { return innerRect.Contains(point); }
    void RefreshCursor();
    // Receives dropped files; returns false when they weren't taken. The default passes them to the parent.
    virtual bool OnDropFiles(const MStringList& paths);

    // ---- The control's window; MTopLevel has the rest (MControl.cpp)

    void Show();
    // `owner` is any control of another window, or null. A modal window blocks all input to its owner.
    virtual MModalValue ShowModal(MControl* owner);
    virtual void ShowModeless(MControl* owner);
    // A handler of onClose may have destroyed the window when this returns.
    void Close(MModalValue result);
    void Activate();
    virtual bool QueryClose() { return true; }

    // ---- Saving and loading (MControlState.cpp, MControlDescription.cpp)

    // Save and load the control's part of the state file. Overrides call the base first. SaveState returns false when
    // it wrote nothing worth keeping.
    virtual bool SaveState(MXMLElement& element) const;
    virtual void LoadState(const MXMLElement& element);
    // Reads the attributes that every control's description may have.
    virtual void LoadFromXml(const MXMLElement& element);

    MControlOptions options;
    MLayoutSettings layout;
    std::int64_t tag = 0; // lets one handler tell its senders apart
    MControlRef linkedControl; // is enabled and shown along with this control, as a label is
    MControlRef nextInCollapseRing; // collapses and expands along with this control
    MControlRef captionPanel; // see MWindows::Services
    // Called at each press, and when a host loads settings during the drag. What it returns restores the data as they
    // are then; Escape calls that.
    std::function<std::function<void()>()> prepareTakeBack;

    // Posted events: their handlers run when the current message is over.
    MEvent<MOnClickParams> onClick, onRightClick, onMiddleClick;
    MEvent<MOnClickParams> onDoubleClick, onRightDoubleClick, onMiddleDoubleClick;
    MEvent<MOnClickParams> onPress;
    MOnKeyboardShortcut shortcuts;
    MEvent<MOnNotifyParams> onNotify; // "my value has changed"
    // Events that are sent at once.
    MEvent<MOnNotifyParams> onClose; // a window was closed; not sent for modal ones
    MEvent<MOnNotifyParams> onPainted;
    MEvent<MOnNotifyParams> notifyCallback; // a loaded state has set the value; onNotify follows

protected:
    // Returns true when the event is consumed. The default moves the focus on Tab and the arrows, and closes on Escape.
    virtual bool OnEvent(const MSystemEvent& event);
    // Sees mouse and key events before a child does. `target` is that child, or null when the event is for none.
    virtual bool PreviewEvent(MControl* target, const MSystemEvent& event);
    // Called for the window and its default controls with the events that nobody has handled.
    virtual bool WindowEventHook(const MSystemEvent& event);
    virtual void OnTimer();
    virtual void OnResize(MSize /*before*/, MSize /*after*/) { } // called only for windows
    virtual void OnCollapsedChanged() { }

    // Computes the rectangles and lets the layouts place the children.
    virtual void UpdateClientRectangle();
    // May change the style's rectangles before the layouts get them.
    virtual void AddExtraSize(MRect& /*inner*/, MRect& /*client*/) { }

    // PaintWindowBitmap paints frame, background and caption; then Paint the content, unless the control is collapsed.
    // They paint over a copy of the parent's picture. Controls of the type Empty are never painted.
    virtual void PaintWindowBitmap(MDrawer& drawer);
    virtual void Paint(MDrawer&) { }

private:
    friend class MControlRef;
    friend class MLayout;
    friend class MMouse;
    friend class MRenderer;
    friend class MTopLevel;
    friend class MWindowSystem;

    void DeleteSubcontrols();
    void LeaveParent();
    void NotifyHidden();

    void UpdateCaptionPanel();
    void UpdateCollapsedSize();
    void UpdateWindowPosition();
    void UpdateVisibleRect();

    void InvalidateInParent();
    bool HasInvertedColors() const;
    void PaintCaptionText(MDrawer& drawer) const;

    bool RunSizePass();
    MSize ComputeOuterSize(MLayout::Measure measure);
    bool AddClientNeeds(MSize& rest, MLayout::Measure measure);
    bool AddFreeChildrenNeeds(MSize& rest) const;
    MSize FitPlasticAspect(MSize minimum);

    bool RouteMouse(const MSystemEvent& event);
    bool RouteKey(const MSystemEvent& event);
    bool HandleEvent(const MSystemEvent& event);
    void PreEvent(const MSystemEvent& event);
    void PostEvent(const MSystemEvent& event);
    bool OfferUnhandled(const MSystemEvent& event);
    void InvalidateStateLook();

    MControlRef::Id id = 0;
    MString name;
    MControl* const parent;
    const std::unique_ptr<MTopLevel> ownTopLevel; // set only in a window
    MTopLevel& topLevel;
    std::vector<MControl*> subcontrols;
    std::vector<std::unique_ptr<MObject>> ownedObjects;

    std::vector<std::unique_ptr<MLayout>> layouts;
    MControl* clientControl = nullptr;
    MLayout* holdingLayout = nullptr;

    MControlType type = MControlType::Control;
    MStdFont font = MStdFont::Normal;
    MString caption;
    MCaptionType captionType = MCaptionType::None;
    std::unique_ptr<MContentData> captionContent;
    MCaptionButtons captionButtons;
    MString helpText;
    bool visible = true;
    bool enabled = true;
    bool collapsed = false;
    bool timerRunning = false;
    MInputState pressed; // the mouse buttons that were pressed on this control and are still down

    MPoint position;
    MPoint windowOrigin;
    MSize size;
    MSize minimalSize;
    MSize collapsedSize; // 0 keeps the width or height
    MRect layoutRect, clientRect, innerRect, visibleRect;

    // For MRenderer: the area changed since the last painting, the area being painted now, and the control's cached
    // image.
    MRect dirtyRect, paintRect;
    std::unique_ptr<MBitmap> picture;
};

template <typename Control, typename... Arguments>
Control& MControl::Add(Arguments&&... arguments)
{
    return *new Control(this, std::forward<Arguments>(arguments)...);
}

template <typename Control, typename... Arguments>
Control& MControl::AddClient(Arguments&&... arguments)
{
    Control& control = Add<Control>(std::forward<Arguments>(arguments)...);
    SetClientControl(&control);
    return control;
}

template <typename Layout, typename... Arguments>
Layout& MControl::AddLayout(Arguments&&... arguments)
{
    return static_cast<Layout&>(
        *layouts.emplace_back(std::make_unique<Layout>(*this, std::forward<Arguments>(arguments)...)));
}

template <typename Object>
Object& MControl::AddOwnedObject(std::unique_ptr<Object> object)
{
    Object& added = *object;
    ownedObjects.push_back(std::move(object));
    return added;
}

template <typename Object>
std::vector<Object*> MControl::GetOwnedObjects() const
{
    std::vector<Object*> found;
    for (const std::unique_ptr<MObject>& object : ownedObjects)
        if (auto* wanted = dynamic_cast<Object*>(object.get()))
            found.push_back(wanted);
    return found;
}
