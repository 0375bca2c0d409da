#pragma once

#include "gui/window/MControlRef.h"
#include "gui/window/input/MSystemEvent.h"

#include <cstdint>
#include <optional>

class MWindowSystem;

// What clicks mean where windows open and close:
//
// - The second press of a double click does nothing where the first click has opened a popup, which stays open. It
//   also does nothing where it would hit another window than the first: nobody means what now lies under the mouse.
// - The click that closes a menu or a prompt does nothing else.
// - The click that closes another window also does what it was meant to. But it doesn't open that window again, and it
//   changes no slider, knob or curve until it becomes a drag: the user may only have wanted the window to go.
class MClicks {
public:
    explicit MClicks(const MWindowSystem& system)
        : system(system)
    {
    }

    // ---- Asked by the window system

    // Follows all events of the mouse. False for one that isn't meant for its window.
    bool Follow(const MControl& window, const MSystemEvent& event);
    // Whether an event that its window has let in goes on to the controls.
    bool ReachesControls(MControl& window, const MSystemEvent& event);
    // Whether a popup stays although it loses the focus. The press that takes it arrives only afterwards.
    bool KeepsOpen(const MControl& popup) const;
    void OnKeyDown();
    bool IsClosing() const { return isClosing; } // see MWindowSystem::IsClosingClick

    // ---- Told by windows and buttons

    // Returns the button that has opened the dialog, if one has.
    MControlRef OnOpening(const MControl& dialog);
    // The clicks of the next moment count as the one that has closed the window, and do nothing else.
    void OnClosing();
    // They do what they hit after all, except on this control.
    void LetThrough(MControlRef except) { deafControl = except; }
    bool HasJustClosed() const; // whether that moment lasts
    static constexpr int closingTime = 100; // milliseconds

    // The button that the user's latest press or key has clicked. What opens meanwhile was opened by it.
    MControlRef button;

private:
    struct Press {
        MControlRef window;
        MMouseButton button = {};
        MPoint place; // on the screen
        std::uint32_t time = 0;
        bool isReleased = false;
        MControlRef opened = {}; // the latest dialog since the release
    };

    bool IsNearLast(MPoint place) const;
    bool IsRepeated(const Press& press) const;

    const MWindowSystem& system;
    Press last;
    bool isClosing = false;
    std::uint32_t closedAt = 0;
    std::optional<MControlRef> deafControl; // nothing when all are deaf
};
