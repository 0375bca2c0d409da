#pragma once

#include "gui/values/MDraggableValue.h"

// The smallest value control: a field with the text and a faint bar, which is dragged up and down or clicked.
class MValueButton : public MDraggableValue {
public:
    explicit MValueButton(MControl* parent, MString name = {}, MValueHandle value = {});

    void WriteHelp(MXMLElement& help) const override;
    void LoadFromXml(const MXMLElement& element) override;

    // Ways in which a click replaces dragging.
    bool menuMode = false; // a click opens the menu; on by default for values with fewer than 20 items
    bool cycleMode = false; // a click steps to the next item, a right click without Ctrl to the previous

protected:
    Gesture BeginGesture(const MSystemEvent& press) override;
    void OnClick(const MSystemEvent& release) override;
    MStdCursor GetIdleCursor() const override;
    void Paint(MDrawer& drawer) override;

private:
    void ChooseMenuMode();
};
