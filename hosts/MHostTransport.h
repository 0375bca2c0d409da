#pragma once

#include "plugin/MMIDIState.h"

// Copies the host's transport into MMIDIState, field by field, before each block. An invalid value leaves the old one.
class MHostTransport {
public:
    void SetPosition(double quarters) { state.position = quarters; }
    void SetTempo(double tempo);
    void SetTimeSignature(int numerator, int denominator);
    void SetBarStart(double quarters); // call it after SetTimeSignature
    void SetCycle(bool active, double start, double end);
    void SetPlaying(bool playing); // call it after SetPosition

    explicit MHostTransport(MMIDIState& state)
        : state(state)
    {
    }

private:
    MMIDIState& state;
    double lastPosition = 0;
};
