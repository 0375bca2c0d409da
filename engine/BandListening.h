#pragma once

// The band or region that the user listens to or watches while editing. Documents don't keep it. A band of -1 means
// none.
struct BandListening {
    int soloBand = -1; // only what this band changes is heard
    bool isAtPosition = false; // only the part of the spectrum at `frequency` and `width` is heard
    double frequency = 3; // the decimal logarithm of hertz
    double width = 0.5; // as in BandWidth.h

    int monitoredBand = -1; // the signal at this band's detector replaces the sound
    int meteredBand = -1; // this band's level and gain are measured

    // Whether only a part of the sound is heard.
    bool IsOn() const { return soloBand >= 0 || isAtPosition || monitoredBand >= 0; }
    bool operator==(const BandListening&) const = default;
};
