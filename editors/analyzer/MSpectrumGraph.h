#pragma once

#include "editors/analyzer/MSpectrumDisplay.h"
#include "editors/shapes/color/MValueToColor.h"
#include "gui/graphs/MFunctionGraph.h"

// One curve of the analyzer, and under it the strip that shows its levels as colours. Its editor feeds it in two steps,
// between which it finds the maximum of all curves.
class MSpectrumGraph : public MFunctionGraph {
public:
    struct Peak {
        double logFrequency; // where the curve shows it
        double level; // 1 is 0 dB
        double hertz; // of the tone itself: slope and smoothing move the peaks of low ones
    };

    explicit MSpectrumGraph(MSpectrumDisplay& display);

    // Takes a new spectrum and returns its largest magnitude. See MAnalyzerCurve for the decay.
    float Update(const MSpectrum& spectrum, double decay);
    // Shows the curve with the magnitude `reference` at 0 dB. Repaints if the curve has moved.
    void Show(float reference);
    void Reset() { curve = {}; }

    // The four highest peaks within 20 dB of the maximum, the highest first.
    std::vector<Peak> FindPeaks() const;

    void Paint(MGraphEditor& host, MDrawer& drawer) override;

    MAnalyzerGraphSettings look; // for peaks and strip; the rest is in the fields of the base classes
    MValueToColor stripColors;
    int stripRow = 0; // counted from the bottom

protected:
    void ComputeValues(const MGraphTransform& transform, std::span<double> values) override;

private:
    void PaintStrip(MDrawer& drawer) const;

    MSpectrumDisplay& display;
    MAnalyzerCurve curve; // magnitudes
    MAnalyzerCurve levels;
};
