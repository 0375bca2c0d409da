#pragma once

#include "editors/shapes/envelope/MEnvelopeEditorControl.h"
#include "gui/graphs/MGraphEditor.h"
#include "tests/editors/shapes/MShapesTest.h"
#include "tests/editors/shapes/envelope/Curves.h"

// An open editor on a level curve with points at 0, 0.3, 0.6 and 1.
class MEnvelopeTest : public MShapesTest<MEnvelope> {
protected:
    MEnvelopeTest()
    {
        control.SetCaption("Shape");
        Load(MakeCurve({ 0, 0.3, 0.6, 1 }));
        Open(window);
    }

    Spot At(double x, double y, MPoint offset = {})
    {
        return { control.graphEditor, control.graph.GetTransform().ToWholePixel({ x, y }) + offset };
    }
    void DragTo(Spot from, Spot to, MInputState modifiers = {}, MMouseButton button = MMouseButton::Left)
    {
        Drag(from, to.point - from.point, modifiers, button);
    }
    // Opens the context menu at the spot and runs the steps, which have to close it.
    void InMenu(Spot spot, std::function<void()> steps)
    {
        InModalLoop(std::move(steps));
        RightClick(spot);
    }
    std::vector<double> Heights() const { return Collect(record, &MEnvelope::Point::y); }

    static constexpr double pixel = 0.004;
    MEnvelopeEditorControl& control = window.AddClient<MEnvelopeEditorControl>("Shape", live);
};
