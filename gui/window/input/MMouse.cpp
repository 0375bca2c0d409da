/*
 * Follows the mouse through a window's tree and sends controls their enter, leave and drag events.
 * The hovered control is the deepest of a path that starts at the window, and SetHovered changes
 * that path step by step. A captured control holds the path still against mouse moves, and gets
 * the cursor's say as well. SetCapture begins a gesture and ReleaseCapture ends it, while
 * `takeBack` holds what undoes the drag in between. Handlers may destroy controls or the window
 * itself, which is why references are checked after each call to them.
 */
#include "gui/window/input/MMouse.h"

#include "core/MGuard.h"
#include "gui/style/MStyle.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

MControl* MMouse::FindTarget(MPoint point) const
{
    if (!window.GetVisibleRect().Contains(point))
        return nullptr;
    for (MControl* target = &window;;) {
        MControl* child = target->FindChildAt(point);
        // A child that doesn't take the mouse leaves the point to its parent, and its own children
        // aren't searched.
        if (child == nullptr || !child->TakesMouse())
            return target;
        target = child;
    }
}

void MMouse::UpdateHover(MPoint point)
{
    if (captured == nullptr)
        SetHovered(FindTarget(point));
}

// One control at a time, because each of them may change the tree when it is told.
void MMouse::SetHovered(MControl* target)
{
    const MControlRef alive = &window;
    const MControlRef wanted = target;
    if (target != hovered)
        wheel = {};
    // Leaves from the deepest control up to the first that contains the target, then the second
    // loop enters downwards: from window/a/b to window/c, b and a are left and c is entered.
    // `hovered` moves on before each event, so a handler that asks already sees the new state.
    while (alive && hovered != nullptr && !hovered->Contains(wanted.Get()))
        Tell(*std::exchange(hovered, hovered->GetParent()), MSystemEvent::MouseLeave);

    while (alive && wanted) {
        MControl* next = hovered == nullptr ? &window : hovered->GetChildTowards(wanted.Get());
        if (next == nullptr)
            break;
        hovered = next;
        if (MSystemWindow* systemWindow = window.GetTopLevel().GetSystemWindow(); systemWindow && next == &window)
            systemWindow->TrackMouse();
        Tell(*next, MSystemEvent::MouseEnter);
    }
}

void MMouse::Tell(MControl& control, MSystemEvent::Type type)
{
    control.HandleEvent(
        { .type = type, .position = window.GetCursorPosition(), .input = MWindows::Get().GetInputState() });
}

void MMouse::Leave()
{
    Withdraw(window);
}

void MMouse::Withdraw(MControl& control)
{
    const MControlRef withdrawn = &control;
    if (control.Contains(captured))
        AbortDrag();
    // The leave event of an aborted drag may have destroyed the control.
    if (withdrawn && control.IsHovered())
        SetHovered(control.GetParent());
}

void MMouse::AbortDrag()
{
    MControl& holder = *captured;
    ReleaseCapture();
    // The control gets its MouseLeave either way: through the path when it is on it, otherwise
    // directly, since a drag may go on outside it.
    if (holder.IsHovered())
        SetHovered(holder.GetParent());
    else
        Tell(holder, MSystemEvent::MouseLeave);
}

void MMouse::SetCapture(MControl& control)
{
    // Prepared only when the holder changes. Capturing again in the same drag keeps the function
    // that leads back to its beginning.
    if (captured != &control)
        takeBack = control.prepareTakeBack ? control.prepareTakeBack() : nullptr;
    if (captured != nullptr && captured != &control) {
        captured->pressed = {};
        captured->InvalidateStateLook();
    }
    captured = &control;
    isInGesture = true;
    if (MSystemWindow* systemWindow = window.GetTopLevel().GetSystemWindow())
        systemWindow->SetCapture(true);
}

void MMouse::ReleaseCapture()
{
    if (std::exchange(captured, nullptr) == nullptr)
        return;
    // A drag that ends normally can't be taken back afterwards.
    takeBack = nullptr;
    EndGesture();
    MSystemWindow* systemWindow = window.GetTopLevel().GetSystemWindow();
    if (systemWindow == nullptr)
        return;
    systemWindow->SetCapture(false);
    if (hovered != nullptr)
        systemWindow->TrackMouse(); // a leave during the drag was ignored
}

bool MMouse::TakeBackDrag()
{
    // Taken out before it runs, since releasing the capture clears the member.
    const std::function<void()> restore = std::exchange(takeBack, nullptr);
    if (!restore)
        return false;
    const MControlRef alive = &window;
    restore(); // first, so that it is part of the gesture
    if (alive)
        Leave();
    return true;
}

void MMouse::NoteLoad()
{
    if (captured != nullptr)
        Tell(*captured, MSystemEvent::DataLoaded);
    // Looks at `captured` again, because the event may have ended the drag. What was prepared
    // before the load is replaced, so that taking back leads to the loaded state.
    if (captured != nullptr && captured->prepareTakeBack)
        takeBack = captured->prepareTakeBack();
}

void MMouse::EndGesture()
{
    // Reports each gesture once, however often the capture changed hands within it.
    if (!std::exchange(isInGesture, false))
        return;
    // Climbs from a dialog or popup through its owners, so the event is posted at the outermost
    // window.
    MControl* first = &window;
    while (MControl* owner = first->GetTopLevel().GetOwner())
        first = owner;
    MGuard("MMouse::EndGesture", [&] { first->GetTopLevel().onGestureEnd.Post({}); });
}

void MMouse::CancelCapture()
{
    if (captured == nullptr)
        return;
    captured->pressed = {};
    captured->InvalidateStateLook();
    ReleaseCapture();
}

void MMouse::SetCursorAt(MPoint point)
{
    const MTopLevel& topLevel = window.GetTopLevel();
    const MControl* target = captured != nullptr ? captured : FindTarget(point);
    // While the window is dragged, the cursor stays what it was when that began.
    if (target == nullptr || !topLevel.IsVisible() || topLevel.drag.IsActive())
        return;
    const MStdCursor own = topLevel.IsActive() ? target->GetCursor(target->FromWindow(point)) : MStdCursor::Arrow;
    const MStdCursor shown = MWindows::Get().GetForcedCursor().value_or(own);
    topLevel.GetSystemWindow()->SetCursor(shown, window.GetStyle().GetCursor(shown));
}

void MMouse::RefreshCursor()
{
    SetCursorAt(window.GetCursorPosition());
}

void MMouse::Forget(const MControl& control)
{
    if (control.Contains(captured))
        ReleaseCapture();
    // Unlike Withdraw, this sends the control no MouseLeave; the path just ends at its parent, or
    // is empty for the window itself.
    if (control.IsHovered())
        hovered = control.GetParent();
}
