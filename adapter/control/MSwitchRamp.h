#pragma once

// The ramp of a switch between off (0) and on (1).
struct MSwitchRamp {
    bool IsRunning() const { return direction != 0; }
    // Whether it is on, or on its way there.
    bool IsHeadingOn() const { return IsRunning() ? direction > 0 : position >= 0.5; }

    // Advances the ramp by `delta`, a fraction of its length. With springsBack it reverses when it reaches 1.
    void Advance(double delta, bool springsBack)
    {
        position += direction * delta;
        if (position < 0)
            *this = { 0, 0 };
        else if (position > 1)
            *this = { 1, springsBack ? -1 : 0 };
    }

    double position = 0;
    int direction = 0; // -1, 1, or 0 at rest
};
