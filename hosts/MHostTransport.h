#pragma once

#include "plugin/MMIDIState.h"

// Takes over where the host's song stands, field by field, before each block. Hosts fill in what they know; what makes
// no sense leaves the old value.
class MHostTransport {
public:
    void SetPosition(double quarters) { state.position = quarters; }
    void SetTempo(double tempo);
    void SetTimeSignature(int numerator, int denominator);
    void SetBarStart(double quarters); // after the time signature
    void SetCycle(bool active, double start, double end);
    void SetPlaying(bool playing); // after the position

    explicit MHostTransport(MMIDIState& state)
        : state(state)
    {
    }

private:
    MMIDIState& state;
    double lastPosition = 0;
};
