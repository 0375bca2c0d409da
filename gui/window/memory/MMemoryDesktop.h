#pragma once

#include "gui/window/MWindows.h"
#include "gui/window/memory/MMemoryWindowSystem.h"

// A whole GUI in memory with a simulated user, for tests and pictures. Make it before the first control. Every gesture
// returns when all that it caused has happened and is painted.
//
// A gesture that opens a modal window returns only when that is closed, so say beforehand what is to be done in it:
//
//     desktop.InModalLoop([&] { desktop.Type("Warm"); desktop.Click(desktop.Find("ok")); });
//     desktop.Click(saveButton);
class MMemoryDesktop {
public:
    // Where the mouse goes: the middle of a control, a point in one, or a point of the screen.
    struct Spot {
        Spot(const MControl& control);
        Spot(const MControl& control, MPoint point);
        Spot(MPoint onScreen)
            : point(onScreen)
        {
        }

        MPoint point;
    };

    // Uses the built-in style, or any other whose definition is loaded.
    MMemoryDesktop();
    explicit MMemoryDesktop(std::unique_ptr<MStyle> style);
    static std::unique_ptr<MStyle> LoadBuiltInStyle();

    MWindows& GetWindows() { return windows; }
    MMemoryWindowSystem& GetSystem() const;

    // Shows a window, active and painted.
    void Open(MControl& window);
    // Finds a control or window by name among the windows on the screen, newest first. Raises when there is none.
    MControl& Find(const MString& name) const;
    template <typename Control>
    Control& Find(const MString& name) const
    {
        return dynamic_cast<Control&>(Find(name));
    }

    // Mouse gestures. The given modifiers are down during the gesture, in addition to those of Hold.
    void MoveTo(Spot spot);
    void MoveBy(MPoint delta);
    void MouseDown(Spot spot, MMouseButton button = MMouseButton::Left);
    void MouseUp(MMouseButton button = MMouseButton::Left);
    void Click(Spot spot, MInputState modifiers = {}, MMouseButton button = MMouseButton::Left);
    void RightClick(Spot spot, MInputState modifiers = {}) { Click(spot, modifiers, MMouseButton::Right); }
    void DoubleClick(Spot spot, MInputState modifiers = {}, MMouseButton button = MMouseButton::Left);
    // Drags by `delta` in a few steps, each relative to where the pointer then is.
    void Drag(Spot from, MPoint delta, MInputState modifiers = {}, MMouseButton button = MMouseButton::Left);
    void Wheel(Spot spot, int notches, MInputState modifiers = {}); // positive is away from the user
    void Drop(Spot spot, MStringList paths);

    void Hold(MInputState modifiers); // holds modifiers down until the next call
    void KeyDown(MKey key);
    void KeyUp(MKey key);
    // Sends key down, the character that Windows would send with it, and key up.
    void Press(MKey key, MInputState modifiers = {});
    void Type(const MString& text);

    // Runs until idle; call it after changes made by code.
    void Settle() { GetSystem().RunUntilIdle(); }
    void Wait(int milliseconds) { GetSystem().AdvanceClock(milliseconds); }
    void InModalLoop(std::function<void()> step) { GetSystem().QueueModalStep(std::move(step)); }

    // A picture of the screen: of all windows with a margin, of one control, or of an area.
    MBitmap TakePicture();
    MBitmap TakePicture(const MControl& control);
    MBitmap TakePicture(const MRect& area);

private:
    void BeginGesture(Spot spot, MInputState modifiers);
    void BeginPress(Spot spot, MInputState modifiers);
    void EndGesture();
    MInputState WithHeld(MInputState modifiers) const;
    void QueueModifiers(MInputState modifiers);
    void WaitForKeys();
    void QueueStroke(MKey key, char16_t character);

    MWindows windows;
    MInputState held;
    MPoint latestPress;
};
