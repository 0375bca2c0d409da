#pragma once

#include "editors/analyzer/MSpectrumGraph.h"

#include <functional>

// Names the highest peaks of the spectra that ask for it, with frequency and note. One graph does it for all, so that
// no label covers another or the readout; one for which there is no room near its peak is left out.
class MPeakLabels : public MGraph {
public:
    struct Label {
        MString text;
        MPoint peak;
        MRect box;
        MColor color;
    };

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    const std::vector<Label>& GetLabels() const { return labels; } // as they were painted last

    std::vector<const MSpectrumGraph*> spectra; // earlier spectra choose their labels' places first
    std::function<std::vector<MRect>()> getObstacles; // optional: further areas that no label may cover

private:
    void PlaceLabels(const MGraphEditor& host, const MDrawer& drawer);

    std::vector<Label> labels;
};
