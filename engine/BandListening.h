#pragma once

// What the user listens to or watches while editing. Documents don't keep it. A band of -1 means none.
struct BandListening {
    int soloBand = -1; // only what this band changes is heard
    bool isAtPosition = false; // only this part of the spectrum is heard:
    double frequency = 1000; // hertz
    double width = 0.5; // as in BandWidth.h

    int monitoredBand = -1; // what its detector hears replaces the sound
    int meteredBand = -1; // its level and gain are measured

    bool operator==(const BandListening&) const = default;
};
