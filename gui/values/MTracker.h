#pragma once

#include "gui/values/MDraggableValue.h"

// A horizontal slider, which goes where it is clicked; with Ctrl it is dragged finely, up and down. With a second value
// it edits an interval, whose upper end belongs to the right button and to Alt.
class MTracker : public MDraggableValue {
public:
    explicit MTracker(MControl* parent, MString name = {}, MValueHandle value = {}, MValueHandle maxValue = {});

    MControlLook GetLook() const override;
    void WriteHelp(MXMLElement& help) const override;

    bool valueEntryStrip = true; // show the strip that opens text entry, if the style has one

protected:
    Gesture BeginGesture(const MSystemEvent& press) override;
    void FollowPointer(const MSystemEvent& event, End end) override;
    bool IsTextArea(MPoint point) const override;
    MStdCursor GetIdleCursor() const override { return MStdCursor::Arrow; }

private:
    void AddIntervalHints(MXMLElement& help) const;
};
