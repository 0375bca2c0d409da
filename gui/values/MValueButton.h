#pragma once

#include "gui/values/MDraggableValue.h"

// The smallest value control: a field with the text and a faint bar, which is dragged up and down or clicked.
class MValueButton : public MDraggableValue {
public:
    explicit MValueButton(MControl* parent, MString name = {}, MValueHandle value = {});

    void WriteHelp(MXMLElement& help) const override;
    void LoadFromXml(const MXMLElement& element) override;

    // What a click does in place of dragging.
    bool menuMode = false; // opens the menu; set from the start for values of less than 20 items
    bool cycleMode = false; // goes on to the next item, a right click back; Ctrl leaves this out

protected:
    Gesture BeginGesture(const MSystemEvent& press) override;
    void OnClick(const MSystemEvent& release) override;
    MStdCursor GetIdleCursor() const override;
    void Paint(MDrawer& drawer) override;

private:
    void ChooseMenuMode();
};
