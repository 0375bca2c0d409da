#pragma once

#include "dsp/MStepSequence.h"
#include "editors/shapes/MWorkingCopy.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MGraphAxis.h"
#include "gui/window/MWindow.h"

#include <span>

class MGraphEditor;

// A signal generator's additions to the step editor: its steps have shapes, and its wave is shown in place of the bars.
struct MStepShapes {
    std::function<double(int type, double position)> getValue; // both the position and the result from 0 to 1
    std::function<void(const MStepSequence&, std::span<float> wave)> render; // one period, from -1 to 1
};

struct MStepSequencerOptions {
    MGraphAxis valueAxis = { .range = { -1, 1 }, .renderer = MAxisRendererPercents(-100, 100, 20) };
    double resetValue = 0; // bars grow from this value, and the right button resets them to it
    std::optional<MStepShapes> shapes = {};
};

// The window in which steps are painted as bars. Every change takes effect at once and posts onNotify; "Cancel" takes
// them all back.
class MStepSequencerEditor : public MWindow {
public:
    MStepSequencerEditor(MString name, const MWindowSetup& setup, const MLive<MStepSequence>& steps,
        MStepSequencerOptions stepOptions = {});

private:
    void CreatePresetBar();
    void CreateCountRow();
    void CreateShapeControls();
    void CreateGraph();

    void Change(const std::function<void(MStepSequence&)>& edit);
    void UpdateStepAxis(MGraphEditor& editor) const;
    void UpdateValueAxis(MGraphEditor& editor) const;
    bool IsBaseLowest() const { return stepOptions.shapes && steps->isBaseLowest; }
    int GetCount() const;

    const MWorkingCopy<MStepSequence> steps;
    const MStepSequencerOptions stepOptions;
    int currentType = -1; // given to the steps that are painted, unless negative
};
