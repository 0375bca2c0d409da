#pragma once

// The state of the control that is painted. Styles choose their pictures and alphas by it.
struct MDrawState {
    bool enabled = true;
    bool focused = false;
    bool highlighted = false; // the mouse is over it
    bool clicked = false; // held down, or switched on
    bool momentary = false; // clicked only for as long as it is held

    bool operator==(const MDrawState&) const = default;
};
