#pragma once

#include "dsp/analyzer/MSpectrum.h"

// How far from the middle one of three neighbouring points the tip of the parabola through their levels lies.
double FindVertex(double before, double level, double after);

// A spectrum as a graph shows it from one painting to the next. The graph updates it, tilts and smooths its values, and
// normalizes it, in this order.
class MAnalyzerCurve {
public:
    // Takes a new spectrum. `decay` slows the fall of each point: 0 shows each spectrum as it is, at 1 no point falls.
    void Update(const MSpectrum& spectrum, double decay);
    float GetMaximum() const;
    // The peak, as a fractional point, that the spectrum had uphill of a point before the values were tilted and
    // smoothed, which moves wide peaks.
    double FindOriginalPeak(int point) const;
    // Scales the values so that `reference` becomes 1, unless it is close to silence.
    void Normalize(float reference);

    // The interpolated value at a position from 0 to 1.
    float GetValueAt(double position) const;
    float GetPeakAt(double position) const; // the higher of the two points around the position
    float GetPeakAround(double position, int reach) const; // the highest within `reach` points to each side

    MSpectrum values{};

private:
    MSpectrum held{};
};
