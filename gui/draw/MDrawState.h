#pragma once

// What is happening to the control that is painted. Styles choose their pictures and alphas by it.
struct MDrawState {
    bool enabled = true;
    bool focused = false;
    bool highlighted = false; // the mouse is over it
    bool clicked = false;

    bool operator==(const MDrawState&) const = default;
};
