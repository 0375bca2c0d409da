/*
 * Shows an error message over a suitable window, or drops it when there is none, when the same
 * text is already showing or when too many boxes are open. One list shrinks as boxes close, the
 * other keeps the messages of timers.
 */
#include "gui/window/MErrorReporter.h"

#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

namespace {

// Prefers the active visible window, else takes the last visible one in the list; null when none
// is visible.
MControl* FindWindowForError(const MWindows& windows)
{
    MControl* newest = nullptr;
    for (MControl* window : windows.GetWindows()) {
        if (!window->GetTopLevel().IsVisible())
            continue;
        if (window->GetTopLevel().IsActive())
            return window;
        newest = window;
    }
    return newest;
}

} // namespace

void MErrorReporter::Show(const MString& message, MControlRef control, Cause cause)
{
    constexpr std::size_t maximalBoxes = 3;
    const auto isIn = [&](const std::vector<MString>& list) { return std::ranges::count(list, message) > 0; };
    const MWindows& windows = MWindows::Get();
    const auto showError = windows.services.showError;
    MControl* parent = control && control->GetTopLevel().IsVisible() ? control.Get() : FindWindowForError(windows);
    if (!showError || parent == nullptr || isIn(onScreen) || onScreen.size() >= maximalBoxes)
        return;
    if (cause == Cause::Timer) {
        if (isIn(fromTimers))
            return;
        // Noted only after the checks above, so a timer's message that found no window can still
        // appear later.
        fromTimers.push_back(message);
    }
    // A menu would close as the box takes the keyboard, and take the box along. Other popups stay for their own
    // dialogs.
    parent = &parent->GetWindow();
    while (parent->GetControlType() == MControlType::Menu && parent->GetTopLevel().GetOwner() != nullptr)
        parent = &parent->GetTopLevel().GetOwner()->GetWindow();

    // If showError leads back here, the inner calls finish first, so pop_back removes this call's
    // own message. MGuard lets it run even when showError raises.
    onScreen.push_back(message);
    MGuard("MErrorReporter::Show", [&] { showError(*parent, message); });
    onScreen.pop_back();
}
