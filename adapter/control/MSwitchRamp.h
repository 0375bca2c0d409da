#pragma once

// The way of a switch between off (0) and on (1).
struct MSwitchRamp {
    bool IsRunning() const { return direction != 0; }
    // Whether it is on, or on its way there.
    bool IsHeadingOn() const { return IsRunning() ? direction > 0 : position >= 0.5; }

    // Goes on by this part of the whole way. One that springs back turns round at the top.
    void Advance(double way, bool springsBack)
    {
        position += direction * way;
        if (position < 0)
            *this = { 0, 0 };
        else if (position > 1)
            *this = { 1, springsBack ? -1 : 0 };
    }

    double position = 0;
    int direction = 0; // -1, 1, or 0 at rest
};
