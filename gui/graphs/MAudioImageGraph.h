#pragma once

#include "gui/graphs/MGraph.h"
#include "gui/raster/MBitmap.h"

#include <vector>

// The waveform of a sound. It is drawn once for each view and size, so a long sound is painted as fast as a short one.
class MAudioImageGraph : public MGraph {
public:
    // Sets the samples of each channel. Without channels the graph shows nothing.
    void SetSource(std::vector<std::vector<float>> newChannels);

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    void UpdateTransform(MGraphEditor&) override { image.Free(); }

    bool isVertical = false; // time runs upwards
    bool isViewInSampleUnits = false; // otherwise the whole axis runs from -1 to 1
    std::uint8_t alpha = 255;

private:
    void Render(const MGraphEditor& host);

    std::vector<std::vector<float>> channels;
    MBitmap image; // empty when it is out of date
};
