#pragma once

#include "engine/MEqualizerBase.h"
#include "gui/graphs/MGraph.h"
#include "values/MLive.h"

// While the mouse is held on an empty place, with Shift or "Auto-listen", only that part of the spectrum is heard: the
// higher the mouse, the wider the part. All that it paints is the readout.
class MAutoListenGraph final : public MGraph {
public:
    explicit MAutoListenGraph(MLive<MEqualizerBase> model);
    ~MAutoListenGraph() override;

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    bool ProcessEvent(MGraphEditor& host, const MSystemEvent& event) override;
    MString GetReadout() const; // frequency and note

private:
    void ListenAt(const MGraphEditor& host, MPoint point);
    void StopListening();

    const MLive<MEqualizerBase> model;
    bool isListening = false;
};
