#pragma once

#include "gui/window/MModalValue.h"
#include "gui/window/input/MInputState.h"
#include "gui/window/input/MKey.h"
#include "values/geometry/MPoint.h"

class MControl;

// An input or window event for a control.
struct MSystemEvent {
    enum Type {
        // Button events come in groups of three, in the order of MMouseButton.
        LeftDown,
        RightDown,
        MiddleDown,
        LeftUp,
        RightUp,
        MiddleUp,
        LeftDoubleClick, // in place of the second press; when nobody handles it, that press follows
        RightDoubleClick,
        MiddleDoubleClick,

        MouseMove,
        MouseWheel,
        MouseEnter,
        MouseLeave, // during a drag it means that the drag is over and no release will come
        KeyDown,
        KeyUp,
        Character,
        FocusGained,
        FocusLost,
        Activation, // to windows only
        Collapse,
        Hidden, // the control, an ancestor or its window was hidden
        PopupClosed, // from a menu to the control that showed it
        DataLoaded, // during a drag: Escape is to restore nothing older
    };

    static constexpr int wheelNotch = 120;

    Type type = MouseMove;
    MPoint position = {}; // of the mouse, in the window: see MControl::FromWindow
    MInputState input = {};
    MKey key = MKey::None;
    char16_t character = 0;
    int wheelDelta = 0; // positive is away from the user
    bool activated = false;
    MControl* other = nullptr; // the window of ours that becomes active instead, or the popup that closed
    MModalValue popupResult = MModalValue::None;

    static Type Down(MMouseButton button) { return static_cast<Type>(LeftDown + static_cast<int>(button)); }
    static Type Up(MMouseButton button) { return static_cast<Type>(LeftUp + static_cast<int>(button)); }
    static Type DoubleClick(MMouseButton button)
    {
        return static_cast<Type>(LeftDoubleClick + static_cast<int>(button));
    }

    bool IsPress() const { return type <= MiddleDown; }
    bool IsRelease() const { return type >= LeftUp && type <= MiddleUp; }
    bool IsDoubleClick() const { return type >= LeftDoubleClick && type <= MiddleDoubleClick; }
    // For presses, releases and double clicks.
    MMouseButton GetButton() const { return static_cast<MMouseButton>(type % 3); }
    bool IsFromMouse() const { return type <= MouseWheel; }
    bool IsKeyDownOrUp() const { return type == KeyDown || type == KeyUp; }
    // What lists, trees and graphs keep to themselves, or the host would delete what is selected there.
    bool IsDeleteKey() const { return IsKeyDownOrUp() && (key == MKey::Delete || key == MKey::Backspace); }
    bool IsFromKeyboard() const { return type >= KeyDown && type <= Character; }

    // Controls are sent whole notches only: see MWheelNotches.
    int GetWheelSteps() const { return wheelDelta / wheelNotch; }
};
