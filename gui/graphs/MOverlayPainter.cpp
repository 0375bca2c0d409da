/*
 * Lets a control of its own paint one graph, unless the graph has no host, is hidden or has no
 * area.
 */
#include "gui/graphs/MOverlayPainter.h"

#include "gui/draw/MOffsetDrawer.h"
#include "gui/graphs/MGraphEditor.h"

MGraph::MOverlayPainter::MOverlayPainter(MControl* editor, MGraph& graph)
    : MControl(editor)
    , graph(graph)
{
    options.acceptsInput = false;
    options.tabStop = false;
    options.documented = false;
    layout.overlay = true;
    SetControlType(MControlType::NoBackground);
}

void MGraph::MOverlayPainter::Paint(MDrawer& drawer)
{
    MGraphEditor* editor = graph.GetHost();
    if (editor == nullptr || !graph.visible || editor->GetGraphArea().IsEmpty())
        return;
    // The graph paints in the editor's coordinates, so this control's own position is taken off.
    MOffsetDrawer inEditor(drawer, -GetPosition(), GetSize());
    graph.Paint(*editor, inEditor);
}
