/*
 * Holds a flag for each mouse button and modifier key, and compares them all at once; GetModifiers
 * clears the buttons, so that a held button doesn't spoil a comparison of modifiers.
 */
#pragma once

enum class MMouseButton { Left, Right, Middle };

// Which mouse buttons and modifier keys are down.
struct MInputState {
    bool left = false;
    bool right = false;
    bool middle = false;
    bool control = false;
    bool alt = false;
    bool shift = false;

    bool& operator[](MMouseButton button)
    {
        return button == MMouseButton::Left ? left : button == MMouseButton::Right ? right : middle;
    }
    bool IsAnyButtonDown() const { return left || right || middle; }
    MInputState GetModifiers() const { return { .control = control, .alt = alt, .shift = shift }; }

    bool operator==(const MInputState&) const = default;
};
