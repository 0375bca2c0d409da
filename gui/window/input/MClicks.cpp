#include "gui/window/input/MClicks.h"

#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindowSystem.h"
#include "platform/os/MSystemClock.h"

#include <algorithm>
#include <cstdlib>

// ---- Double clicks

bool MClicks::IsNearLast(MPoint place) const
{
    constexpr int reach = 6; // pixels that the mouse may travel in a click or double click
    const MPoint moved = place - last.place;
    return std::max(std::abs(moved.x), std::abs(moved.y)) <= reach;
}

bool MClicks::IsRepeated(const Press& press) const
{
    return IsNearLast(press.place) && press.button == last.button
        && press.time - last.time < static_cast<std::uint32_t>(system.GetDoubleClickTime());
}

bool MClicks::Follow(const MControl& window, const MSystemEvent& event)
{
    const MPoint place = window.GetTopLevel().GetRectangle().Position() + event.position;
    if (event.IsPress() || event.type == MSystemEvent::MouseWheel || !IsNearLast(place))
        isClosing = false;
    if (event.IsRelease())
        last.isReleased = true;
    if (!event.IsPress() && !event.IsDoubleClick())
        return true;

    const Press press = { &window, event.GetButton(), place, MSystemClock::GetMilliseconds() - system.GetInputDelay() };
    const bool hasOpenedPopup = last.opened && last.opened->GetTopLevel().IsPopup(); // which none is once it has closed
    if (IsRepeated(press) && (hasOpenedPopup || press.window != last.window)) {
        last.time = press.time; // an impatient user goes on
        return false;
    }
    last = press;
    return true;
}

bool MClicks::KeepsOpen(const MControl& popup) const
{
    const Press press = { {}, last.button, system.GetCursorScreenPosition(), MSystemClock::GetMilliseconds() };
    return last.opened == &popup && system.GetInputState()[press.button] && IsRepeated(press);
}

// What opens during a press, such as a submenu or the menu of a bar, handles the next press itself.
MControlRef MClicks::OnOpening(const MControl& dialog)
{
    if (last.isReleased)
        last.opened = &dialog;
    return button;
}

// ---- Clicks that close a window

void MClicks::OnClosing()
{
    deafControl.reset();
    closedAt = MSystemClock::GetMilliseconds();
}

// What counts is when the user clicked. The click that closes a window may arrive long after, since hosts do much when
// their window gets the focus.
bool MClicks::HasJustClosed() const
{
    return MSystemClock::GetMilliseconds() - closedAt < closingTime + system.GetInputDelay();
}

bool MClicks::ReachesControls(MControl& window, const MSystemEvent& event)
{
    if (event.type == MSystemEvent::MouseMove)
        return !isClosing || !event.input.IsAnyButtonDown(); // it isn't a drag yet
    if (HasJustClosed()) {
        const bool isDeaf
            = !deafControl || (*deafControl && (*deafControl)->Contains(&window.FindDeepestChildAt(event.position)));
        if (isDeaf && window.GetTopLevel().mouse.GetCaptured() == nullptr) // a drag that has begun gets its release
            return false;
        isClosing |= event.IsPress() || event.IsDoubleClick();
    }
    if (event.IsPress())
        button = {};
    return true;
}

void MClicks::OnKeyDown()
{
    button = {};
    isClosing = false;
}
