#pragma once

#include "dsp/analyzer/MSpectrum.h"

// A spectrum as a graph shows it from one painting to the next. The graph updates it, tilts and smooths its values, and
// normalizes it, in this order.
class MAnalyzerCurve {
public:
    // A decay of 0 shows each spectrum as it is; at 1, no point ever sinks.
    void Update(const MSpectrum& spectrum, double decay);
    float GetMaximum() const;
    // That magnitude becomes 1, unless it is next to silence.
    void Normalize(float reference);

    // Positions go from 0 to 1.
    float GetValueAt(double position) const;
    float GetPeakAt(double position) const; // the higher of the two points around it
    float GetPeakAround(double position, int reach) const; // so many points to each side

    MSpectrum values{};

private:
    MSpectrum held{};
};
