#pragma once

#include "editors/shapes/color/MColorButton.h"

// A colour button that opens "Select a color". What the user picks there is the button's colour at once, and "Cancel"
// takes it back. It posts onNotify for each of these changes.
//
//     grid.Add<MColorSelectButton>("Color", area.Part(&FrequencyArea::color));
class MColorSelectButton : public MColorButton {
public:
    using MColorButton::MColorButton;

    void Press(MPoint point = {}) override;

private:
    void ShowEditor(const MOnNotifyParams&);

    MEvent<MOnNotifyParams> editorRequest;
};
