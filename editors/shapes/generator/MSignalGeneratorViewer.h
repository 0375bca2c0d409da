#pragma once

#include "dsp/generator/MSignalGeneratorComputer.h"
#include "gui/window/MControl.h"
#include "gui/window/input/MRelativeDrag.h"
#include "values/MLive.h"

// Shows the period of a live generator, which it computes itself. It posts onNotify when the user has shifted the
// phase.
class MSignalGeneratorViewer : public MControl {
public:
    MSignalGeneratorViewer(MControl* parent, MString name, MLive<MSignalGenerator> generator);

    const MWave& GetWave();

    MSize GetContentSize() override { return { 1, ScaleY(92) }; }
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }
    MStdCursor GetCursor(MPoint point) const override;

    bool editsPhase = false; // drag and wheel shift the phase; a double click resets it

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void Paint(MDrawer& drawer) override;

private:
    void SetPhase(double phase);

    const MLive<MSignalGenerator> generator;
    MSignalGeneratorComputer computer;
    std::optional<std::uint64_t> computedRevision;
    MRelativeDrag drag{ *this };
    bool isDragging = false;
};
