#include "gui/graphs/MGraph.h"

#include "gui/draw/MDrawer.h"
#include "gui/graphs/MGraphEditor.h"

MGraph::~MGraph()
{
    if (MGraphEditor* editor = GetHost())
        editor->RemoveGraph(*this);
}

MColor MGraph::GetColor(const MDrawer& drawer) const
{
    const MColor chosen = color.alpha != 0 ? color : drawer.GetColor(colorId);
    return chosen.WithAlpha(static_cast<std::uint8_t>(MGraphRange{ 1, 255 }.Clamp(chosen.alpha * opacity)));
}

// While the host is being destroyed it is only an MControl, and the cast gives null.
MGraphEditor* MGraph::GetHost() const
{
    return dynamic_cast<MGraphEditor*>(hostControl.Get());
}

void MGraph::Invalidate()
{
    if (overlayPainter)
        overlayPainter->Invalidate();
    else if (MGraphEditor* editor = GetHost())
        editor->InvalidateGraphs();
}
