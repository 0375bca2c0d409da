#pragma once

#include "gui/window/MControl.h"

// Edits a direction: a needle in a circle, which points where the user clicks. It then posts onNotify.
class MVector2DEditor : public MControl {
public:
    // A vector that outlives the control is edited in place; without one it has its own.
    explicit MVector2DEditor(MControl* parent, MString name = {}, MPointD* variable = nullptr);

    MPointD GetVector() const { return vector; }
    // Sets the vector, normalized to the length 1. A zero vector stays zero.
    void SetVector(MPointD direction);

    MSize GetContentSize() override { return { ScaleX(64), ScaleY(64) }; }
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    bool yAxisUp = false;

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void Paint(MDrawer& drawer) override;

private:
    void SetFromPoint(MPoint point);

    MPointD own;
    MPointD& vector;
};
