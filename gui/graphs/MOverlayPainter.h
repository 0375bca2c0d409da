#pragma once

#include "gui/graphs/MGraph.h"
#include "gui/window/MControl.h"

// Paints one graph above its host, so that it can change without all the others being painted again. It takes no input.
class MGraph::MOverlayPainter : public MControl {
public:
    MOverlayPainter(MControl* editor, MGraph& graph);

protected:
    void Paint(MDrawer& drawer) override;

private:
    MGraph& graph;
};
