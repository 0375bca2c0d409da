#pragma once

#include "editors/analyzer/MSpectrumGraph.h"

#include <functional>

// Names the highest peaks of the spectra that ask for it, with frequency and note. One graph does it for all, so that
// no label covers another, a peak or the readout, and curves only in a crowd. One that finds no room is left out.
class MPeakLabels : public MGraph {
public:
    struct Label {
        MString text;
        MPoint peak;
        MRect box;
        const MSpectrumGraph* spectrum;
    };

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    const std::vector<Label>& GetLabels() const { return labels; } // as they were painted last

    std::vector<const MSpectrumGraph*> spectra; // earlier spectra choose their labels' places first
    std::function<std::vector<MRect>()> getObstacles; // optional: further areas that no label may cover

private:
    std::vector<Label> ListLabels(const MGraphEditor& host, const MDrawer& drawer) const;
    void PlaceLabels(const MGraphEditor& host, const MDrawer& drawer);

    std::vector<Label> labels;
};
