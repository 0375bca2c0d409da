/*
 * Takes system events through the control tree and turns them into focus, capture, pressed
 * buttons, clicks and keyboard navigation. ProcessSystemEvent sends mouse events to RouteMouse,
 * keys to RouteKey and the rest to HandleEvent, which runs OnEvent between PreEvent and PostEvent.
 * Routing recurses towards the target, and what a control leaves unhandled is tried in its
 * OfferUnhandled before its caller goes on. Focus, capture, hover and dragging are shared through
 * topLevel, while each control keeps its own pressed buttons.
 */
#include "gui/window/MControl.h"

#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

// Any handler may destroy its control, or run a modal loop in which that happens: hence "self" after each of them.

namespace {

MOnKeyboardShortcutParams AsShortcut(MControl& sender, const MSystemEvent& event, MShortcutScope scope)
{
    return { .sender = &sender,
        .key = event.key,
        .modifiers = event.input.GetModifiers(),
        .position = event.position,
        .scope = scope };
}

// The release of a shortcut's key is used up too, so that it reaches neither another control nor the host.
bool OfferShortcut(MControl& control, const MSystemEvent& event, MShortcutScope scope)
{
    if (event.type == MSystemEvent::KeyDown)
        return control.shortcuts.Post(AsShortcut(control, event, scope));
    // A release only asks whether there is a receiver, so that the shortcut isn't posted a second
    // time.
    return event.type == MSystemEvent::KeyUp && control.shortcuts.HasReceiver(AsShortcut(control, event, scope));
}

MStdCursor GetResizeCursor(MResizeEdges edges)
{
    if (edges.IsHorizontal())
        return edges.IsVertical() ? MStdCursor::Size : MStdCursor::ArrowLeftRight;
    return edges.IsVertical() ? MStdCursor::ArrowUpDown : MStdCursor::Arrow;
}

} // namespace

bool MControl::ProcessSystemEvent(const MSystemEvent& event)
{
    const MControlRef self = this;
    const bool handled = event.IsFromMouse() ? RouteMouse(event)
        : event.IsFromKeyboard()             ? RouteKey(event)
                                             : HandleEvent(event);
    // If the control was destroyed on the way, the event counts as handled, so that the callers up
    // the tree stop as well.
    return handled || !self || OfferUnhandled(event);
}

// Routes to the control that has captured the mouse; else to the child under it, and to this control if the child
// doesn't handle the event.
bool MControl::RouteMouse(const MSystemEvent& event)
{
    const MControlRef self = this;
    const MControlRef child = FindChildAt(event.position);
    // The preview comes before capture and children, so that a drag of the window gets moves and
    // releases first, whoever holds the mouse.
    if (PreviewEvent(child.Get(), event) || !self)
        return true;
    if (MControl* holder = GetChildTowards(topLevel.mouse.GetCaptured()))
        return holder->ProcessSystemEvent(event);
    // HasCapture keeps the events of a mouse that this control has captured from the child that
    // happens to lie under it.
    if (child && child->TakesMouse() && !HasCapture() && child->ProcessSystemEvent(event))
        return true;
    // A release whose press didn't arrive here must not end in a click, so it is left to the
    // parent.
    if (event.IsRelease() && !IsPressed(event.GetButton()))
        return false;
    return HandleEvent(event);
}

// Routes to the focused control alone. Its ancestors preview the key before, and their shortcuts get it after.
bool MControl::RouteKey(const MSystemEvent& event)
{
    const MControlRef self = this;
    if (PreviewEvent(GetChildTowards(topLevel.focus.GetControl()), event) || !self)
        return true;
    // Looked up again, because the preview may have moved the focus.
    MControl* child = GetChildTowards(topLevel.focus.GetControl());
    return child != nullptr ? child->ProcessSystemEvent(event) : HandleEvent(event);
}

bool MControl::HandleEvent(const MSystemEvent& event)
{
    const MControlRef self = this;
    // PreEvent marks a button as pressed before OnEvent, and PostEvent clears it after, so during
    // a release OnEvent still finds the button pressed.
    PreEvent(event);
    if (!self)
        return true;
    bool handled;
    try {
        handled = OnEvent(event);
    } catch (...) {
        // A release that fails still lets go of the mouse.
        if (self && event.IsRelease())
            topLevel.mouse.CancelCapture();
        throw;
    }
    if (self)
        PostEvent(event);
    return handled;
}

void MControl::PreEvent(const MSystemEvent& event)
{
    const bool leftDown = event.type == MSystemEvent::LeftDown;
    if (event.IsPress() && options.focusOnPress) {
        const MControlRef self = this;
        SetFocus();
        if (!self)
            return;
    }
    if (leftDown && options.link && IsClickable(FromWindow(event.position)))
        onPress.Post({ .sender = this, .position = event.position });

    if (event.IsPress() || event.IsDoubleClick()) {
        // captureOnPress concerns the single left press alone: other buttons and double clicks
        // capture in any case.
        if (options.captureOnPress || !leftDown)
            SetCapture();
        pressed[event.GetButton()] = true;
        InvalidateStateLook();
    } else if (event.type == MSystemEvent::MouseEnter) {
        InvalidateStateLook();
    } else if (event.type == MSystemEvent::FocusGained || event.type == MSystemEvent::FocusLost) {
        if (!options.partOfParent)
            Invalidate();
    }
}

void MControl::PostEvent(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::MouseLeave) {
        // Forgets all buttons, so that RouteMouse ignores their release until they are pressed
        // here again.
        pressed = {};
        InvalidateStateLook();
    } else if (event.IsRelease()) {
        pressed[event.GetButton()] = false;
        // With left and right both held, letting go of one keeps the capture until the other is up
        // too.
        if (!pressed.IsAnyButtonDown())
            ReleaseCapture();
        InvalidateStateLook();
    }

    if (event.type == MSystemEvent::LeftUp && !options.clickOnRelease)
        return;
    if ((event.IsRelease() || event.IsDoubleClick()) && IsClickable(FromWindow(event.position))) {
        // The order has to match the event types from LeftUp on, as the difference is the index:
        // LeftUp gives 0 and onClick, the type three after it gives onDoubleClick.
        MEvent<MOnClickParams>* const clicks[]
            = { &onClick, &onRightClick, &onMiddleClick, &onDoubleClick, &onRightDoubleClick, &onMiddleDoubleClick };
        clicks[event.type - MSystemEvent::LeftUp]->Post({ .sender = this, .position = event.position });
    }
}

bool MControl::OfferUnhandled(const MSystemEvent& event)
{
    if (OfferShortcut(*this, event, MShortcutScope::Unhandled))
        return true;
    if (IsWindow()) {
        const MControlRef self = this;
        // A copy made of weak references, as a hook may destroy controls or change the list of
        // default controls during the loop. The window itself is asked first.
        std::vector<MControlRef> hooks = { self };
        hooks.insert(hooks.end(), topLevel.defaultControls.begin(), topLevel.defaultControls.end());
        for (const MControlRef& hook : hooks)
            if ((hook && hook->TakesMouse() && hook->WindowEventHook(event)) || !self)
                return true;
        if (topLevel.options.f1Help && event.type == MSystemEvent::KeyDown && event.key == MKey::F1) {
            FindDeepestChildAt(event.position).ShowHelp(MHelpRequest::Silent);
            return true;
        }
    }
    return event.IsPress() && !options.independent && topLevel.options.ownsMouseButtons;
}

void MControl::InvalidateStateLook()
{
    if (options.stateLook && !options.partOfParent)
        Invalidate();
}

bool MControl::OnEvent(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::Activation) {
        if (!event.activated)
            topLevel.CloseOnDeactivation(event.other);
        return false;
    }
    if (!event.IsKeyDownOrUp())
        return false;

    const bool down = event.type == MSystemEvent::KeyDown;
    // Escape is used up on release as well, but only the press closes the window.
    if (event.key == MKey::Escape && topLevel.options.closeOnEscape) {
        if (down && !event.input.IsAnyButtonDown()) // during a drag it is meant for that alone
            topLevel.QueryAndCloseWindow();
        return true;
    }
    const bool tab = event.key == MKey::Tab;
    // Shift turns only Tab around; the arrows go by their own direction.
    const bool back = event.key == MKey::Left || event.key == MKey::Up || (tab && event.input.shift);
    if (!back && !tab && event.key != MKey::Right && event.key != MKey::Down)
        return false;
    if (!tab && IsWindow() && topLevel.IsEmbedded())
        return false; // while no control has the focus, the arrows are the host's
    if (down && back)
        FocusPrevious();
    else if (down)
        FocusNext();
    return true;
}

bool MControl::PreviewEvent(MControl*, const MSystemEvent& event)
{
    if (IsWindow() && event.type == MSystemEvent::LeftUp)
        return topLevel.drag.EndDrag(event.position);
    if (IsWindow() && event.type == MSystemEvent::MouseMove)
        return topLevel.drag.DragTo(event.position);
    return OfferShortcut(*this, event, MShortcutScope::Preview);
}

bool MControl::WindowEventHook(const MSystemEvent& event)
{
    // Reached through OfferUnhandled, so a press starts a drag only where no control has used it.
    return IsWindow() && event.type == MSystemEvent::LeftDown && topLevel.drag.Begin(event.position);
}

bool MControl::CanTakeFocus() const
{
    // Before its window is on the screen nothing has a size, and yet the focus can be placed.
    return options.tabStop && options.acceptsInput && IsEnabled() && (IsShown() || !topLevel.IsVisible());
}

void MControl::SetFocus()
{
    const MControlRef self = this;
    if (IsWindow())
        Activate();
    if (self)
        topLevel.focus.Set(*this);
}

void MControl::FocusNext()
{
    topLevel.focus.FindTabStop(*this, MFocus::Direction::Next).SetFocus();
}

void MControl::FocusPrevious()
{
    topLevel.focus.FindTabStop(*this, MFocus::Direction::Previous).SetFocus();
}

bool MControl::HasFocus() const
{
    // Asks whether the focused control lies within this one, whereas IsFocusedControl wants
    // exactly this control.
    return Contains(topLevel.focus.GetControl());
}

bool MControl::IsFocusedControl() const
{
    return topLevel.focus.GetControl() == this;
}

bool MControl::IsHovered() const
{
    return Contains(topLevel.mouse.GetHovered());
}

bool MControl::IsPressed(MMouseButton button) const
{
    return MInputState(pressed)[button];
}

void MControl::SetCapture()
{
    topLevel.mouse.SetCapture(*this);
}

void MControl::ReleaseCapture()
{
    topLevel.mouse.ReleaseCapture();
}

bool MControl::HasCapture() const
{
    return topLevel.mouse.GetCaptured() == this;
}

MPoint MControl::GetCursorPosition() const
{
    return FromWindow(topLevel.GetCursorPosition());
}

bool MControl::SetCursorPosition(MPoint point)
{
    MWindows& windows = MWindows::Get();
    // A host may close the editor in the middle of a handler.
    if (!topLevel.IsVisible() || (windows.services.isTabletMode && windows.services.isTabletMode()))
        return false;
    windows.GetSystem().SetCursorScreenPosition(GetScreenOrigin() + point);
    return true;
}

MStdCursor MControl::GetCursor(MPoint point) const
{
    if (IsWindow())
        return GetResizeCursor(topLevel.drag.HitTestResizeBorder(point));
    if (options.link)
        return MStdCursor::Link;
    // The point is in this control's coordinates, so it goes through those of the window into the
    // parent's before the parent is asked.
    return options.partOfParent ? parent->GetCursor(parent->FromWindow(ToWindow(point))) : MStdCursor::Arrow;
}

void MControl::RefreshCursor()
{
    topLevel.mouse.RefreshCursor();
}

bool MControl::OnDropFiles(const MStringList& paths)
{
    // Goes up until an ancestor's override takes the files; a control without a parent refuses
    // them.
    return parent != nullptr && parent->OnDropFiles(paths);
}
