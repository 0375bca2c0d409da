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

// F1 passes in silence where there is no help; a help button says so.
enum class MHelpRequest { Silent, Explicit };

// Everything in a window, and the window itself: the control without a parent. What only a window has is in its
// MTopLevel. Controls belong to the GUI thread alone and so take no locks; other threads post an event or use an
// MControlInvalidator.
//
// Points and rectangles are in the control's own coordinates where nothing else is said; those of events are in the
// window's. Each heading below has its source file.
class MControl : public MEventTarget {
public:
    // The parent deletes its children. One that is destroyed earlier leaves everything that knows it.
    explicit MControl(MControl* parent, MString name = {});
    ~MControl() override;
    MControl(const MControl&) = delete;
    MControl& operator=(const MControl&) = delete;

    // ---- The tree (MControl.cpp)

    // Create a child, with the constructor's arguments after the parent: a free one, or the one that fills what the
    // layouts leave. MLayout::Add creates those that a layout places.
    template <typename Control, typename... Arguments>
    Control& Add(Arguments&&... arguments);
    template <typename Control, typename... Arguments>
    Control& AddClient(Arguments&&... arguments);
    template <typename Layout, typename... Arguments>
    Layout& AddLayout(Arguments&&... arguments);

    const MString& GetName() const { return name; } // may be empty
    MControl* GetParent() const { return parent; }
    const std::vector<MControl*>& GetSubcontrols() const { return subcontrols; } // oldest first
    MControl* FindControl(const MString& wanted) const; // the first of that name below this one
    bool Contains(const MControl* control) const; // itself too
    MControl* GetChildTowards(const MControl* descendant) const;
    bool IsWindow() const { return parent == nullptr; }
    MControl& GetWindow() const;
    MTopLevel& GetTopLevel() const { return topLevel; }

    // With all layouts. From an index above 0 on, those that are to be kept on rebuilds stay. True when the focus was
    // in one that went.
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
    bool IsShown() const; // it and all above it are visible, and it has a size
    void SetVisible(bool newVisible);
    bool IsEnabled() const; // it and all above it
    void SetEnabled(bool newEnabled);
    bool IsCollapsed() const { return collapsed; }
    void SetCollapsed(bool newCollapsed);
    void ToggleCollapsed() { SetCollapsed(!collapsed); }

    MControlType GetControlType() const { return type; }
    void SetControlType(MControlType newType);
    MStdFont GetFont() const { return font; }
    void SetFont(MStdFont newFont);
    // Bold, and its WindowEventHook sees the keys that nobody in the window has used.
    void SetDefaultControl();
    bool IsDefaultControl() const;

    const MString& GetCaption() const { return caption; }
    MCaptionType GetCaptionType() const { return captionType; }
    void SetCaption(const MString& text, MCaptionType newType = MCaptionType::Normal);
    void SetCaptionType(MCaptionType newType);
    void SetCaptionContent(const MContentData& content); // shown in place of the text, until that is set again
    MCaptionButtons GetCaptionButtons() const { return captionButtons; }
    void SetCaptionButtons(MCaptionButtons buttons);

    const MString& GetHelpText() const { return helpText; } // markup
    void SetHelpText(MString text) { helpText = std::move(text); }
    bool HasHelp() const; // anything that a help button could show
    virtual bool HasOwnHelp() const { return false; }
    virtual void WriteHelp(MXMLElement& help) const;
    void ShowHelp(MHelpRequest request);

    // Calls OnTimer again and again. Setting it anew starts the interval anew.
    void SetTimer(int milliseconds);
    void StopTimer() { SetTimer(0); }

    virtual void PostNotify();
    virtual void SendNotify();

    // ---- Place (MControlArrange.cpp)

    MPoint GetPosition() const { return position; }
    MSize GetSize() const; // as it is shown
    MSize GetExpandedSize() const { return size; }
    // Both only store, for layouts and for code that is one. A free child's position counts from the client rectangle.
    void SetPosition(MPoint newPosition) { position = newPosition; }
    void Place(const MRect& rectangle);
    bool IsLayoutPlaced() const;

    MRect GetRectangleInParent() const;
    MRect GetRectangleInWindow() const { return MRect::At(windowOrigin, GetSize()); }
    MPoint FromWindow(MPoint point) const { return point - windowOrigin; }
    MPoint ToWindow(MPoint point) const { return point + windowOrigin; }
    MPoint GetScreenOrigin() const;

    // As the last arranging left them.
    const MRect& GetLayoutRect() const { return layoutRect; } // inside frame and caption
    const MRect& GetClientRect() const { return clientRect; } // what the layouts left of that
    const MRect& GetInnerRect() const { return innerRect; } // where its content stands and clicks count
    const MRect& GetVisibleRect() const { return visibleRect; } // what those above it don't cut off
    MRect GetContentRectangle() const; // the inner one, moved as the style moves a pressed button's content

    // Arranges the control and all in it, once its window is ready.
    void UpdateNow();

    // Points in the window. Of children that overlap, the older one counts.
    bool HitTestPoint(MPoint point) const;
    MControl* FindChildAt(MPoint point) const;
    MControl& FindDeepestChildAt(MPoint point);

    // ---- Size (MControlSize.cpp)

    // With all that follows: the parent is arranged again, a window changes on the screen.
    void SetSize(MSize newSize);
    MSize GetMinimalSize() const { return minimalSize; }
    void SetMinimalSize(MSize newSize) { minimalSize = newSize; }
    void ApplyStyleDefaultSize();
    void ApplyStyleDefaultSizeTree();
    // The size pass: from the innermost control up, each learns its minimal size and grows to it.
    void ComputeLayoutMinimalSize();
    // The same for this control alone, with its children as large as they are now.
    virtual void AdaptSize();
    void AdaptSizeTree();

    virtual MSize GetContentSize() { return {}; }
    virtual MSize GetMinimalContentSize() { return GetContentSize(); }
    virtual MStretchFlags GetStretchFlags() const;
    // Of plastic controls: the content's height for a width (Horizontal), or its width for a height. And the same with
    // the frame.
    virtual int ComputePlasticControlSize(MAxis given, int extent);
    int ComputePlasticExtent(MAxis given, int extent);

    // ---- Painting (MControlPainting.cpp)

    // Painted with the window's next picture.
    void Invalidate() { InvalidateRect(visibleRect); }
    void InvalidateRect(const MRect& area);
    // Arranged again, too.
    void Repaint();
    // Paints what is invalid in the window before it returns.
    void UpdateWindowNow();
    // What it shows has changed.
    virtual void Actualise() { Invalidate(); }

    MStyle& GetStyle() const;
    virtual MDrawState GetDrawState() const;
    // Controls add their value, mark or thumb. It is asked for geometry too, and so has to be cheap.
    virtual MControlLook GetLook() const;
    virtual MColor GetColor(MStdColor id) const;
    int ScaleX(int designed) const;
    int ScaleY(int designed) const;
    // For measuring: it draws nowhere.
    MDrawerUsingStyle CreateDrawer() const;

    // ---- Input (MControlInput.cpp)

    // Passes an event down to the control that it is for. True when it was handled.
    bool ProcessSystemEvent(const MSystemEvent& event);

    bool CanTakeFocus() const;
    void SetFocus();
    void FocusNext();
    void FocusPrevious();
    bool HasFocus() const; // it or one in it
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
    void RefreshCursor();
    // False when they weren't taken; this one asks the parent.
    virtual bool OnDropFiles(const MStringList& paths);

    // ---- Its window, of which MTopLevel has the rest (MControl.cpp)

    void Show();
    // The owner is any control of another window, or null. A modal window keeps all input from it.
    virtual MModalValue ShowModal(MControl* owner);
    virtual void ShowModeless(MControl* owner);
    // A handler of onClose may have destroyed the window when this returns.
    void Close(MModalValue result);
    void Activate();
    virtual bool QueryClose() { return true; }

    // ---- Stored (MControlState.cpp, MControlDescription.cpp)

    // Overrides call these first. False when nothing was written that is worth keeping.
    virtual bool SaveState(MXMLElement& element) const;
    virtual void LoadState(const MXMLElement& element);
    // The attributes that every control's description may have.
    virtual void LoadFromXml(const MXMLElement& element);

    MControlOptions options;
    MLayoutSettings layout;
    std::int64_t tag = 0; // lets one handler tell its senders apart
    MControlRef linkedControl; // is enabled and shown along with this one, like its label
    MControlRef nextInCollapseRing; // collapses along with it
    MControlRef captionPanel; // see MWindows::Services

    // Posted: their handlers run when the message is over.
    MEvent<MOnClickParams> onClick, onRightClick, onMiddleClick;
    MEvent<MOnClickParams> onDoubleClick, onRightDoubleClick, onMiddleDoubleClick;
    MEvent<MOnClickParams> onPress;
    MOnKeyboardShortcut shortcuts;
    MEvent<MOnNotifyParams> onNotify; // "my value has changed"
    // Sent at once.
    MEvent<MOnNotifyParams> onClose; // of a window that has no modal loop
    MEvent<MOnNotifyParams> onPainted;

protected:
    // True when the event is used up. This one moves the focus with Tab and the arrows, and closes on Escape.
    virtual bool OnEvent(const MSystemEvent& event);
    // Sees mouse and keys on their way to a child; the target is null when they aren't for one.
    virtual bool PreviewEvent(MControl* target, const MSystemEvent& event);
    // Of the window and its default controls: what nobody has handled.
    virtual bool WindowEventHook(const MSystemEvent& event);
    virtual void OnTimer();
    virtual void OnResize(MSize /*before*/, MSize /*after*/) { } // of a window
    virtual void OnCollapsedChanged() { }

    // Computes the rectangles and lets the layouts place the children.
    virtual void UpdateClientRectangle();
    // May change the style's rectangles before the layouts get them.
    virtual void AddExtraSize(MRect& /*inner*/, MRect& /*client*/) { }

    // Frame, background and caption; then the content, unless it is collapsed. Both start from the parent's picture.
    // Controls of the type Empty are never painted.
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
    MSize FitPlasticAspect(MSize least);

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
    const std::unique_ptr<MTopLevel> ownTopLevel; // of a window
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
    MInputState pressed; // the buttons that went down on it and still are

    MPoint position;
    MPoint windowOrigin;
    MSize size;
    MSize minimalSize;
    MSize collapsedSize; // 0 keeps the width or height
    MRect layoutRect, clientRect, innerRect, visibleRect;

    // The renderer's: what has changed since the last picture, what the present one renews, and how it last looked.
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
