#pragma once

#include "gui/values/MControlValue.h"
#include "gui/window/input/MRelativeDrag.h"

// The behaviour that trackers, knobs, rotators, value buttons and arrow sliders have in common: drag, reset, wheel,
// keys and the click that opens text entry. A subclass says only where it differs.
class MDraggableValue : public MControlValue {
public:
    MStdCursor GetCursor(MPoint point) const override;

protected:
    // The gesture that a press has begun. It lasts until that button goes up; other buttons are ignored meanwhile.
    enum class Gesture {
        None,
        RelativeDrag, // the pointer is hidden, and only its movement counts
        AbsoluteDrag, // see FollowPointer
        CancelledDrag,
        AskText, // opens text entry on release
        Click, // see OnClick
    };

    using MControlValue::MControlValue;

    // Chooses the gesture for a press or double click. It may act at once instead, and then returns None.
    virtual Gesture BeginGesture(const MSystemEvent& press);
    virtual void FollowPointer(const MSystemEvent&, End) { }
    virtual void OnClick(const MSystemEvent& /*release*/) { }

    // Whether a click at this point opens text entry without Shift.
    virtual bool IsTextArea(MPoint) const { return false; }
    // The axis of a relative drag. Moving up or to the right raises the value.
    virtual MAxis GetDragAxis() const { return MAxis::Vertical; }
    virtual MStdCursor GetIdleCursor() const;
    bool WantsText(MPoint point, MInputState input) const;

    // Adds the help hints of a control with a single value. Call it after WriteControlHelp.
    void AddHints(
        MXMLElement& help, const char* fineAdjustment = fineAdjustmentHint, const char* text = textHint) const;
    static const char *const fineAdjustmentHint, *const restoreHint, *const textHint;

    bool OnEvent(const MSystemEvent& event) override;

    int stepsPerPixel = 4; // with Ctrl or the middle button it is always one
    int stepsPerNotch = 1;

private:
    Gesture GetGesture() const;
    bool IsDragging() const;
    End GetEditedEnd(MInputState input) const;
    End GetButtonEnd() const;

    void OnPress(const MSystemEvent& event);
    void SavePositions();
    void OnRelease(const MSystemEvent& event);
    void OnMove(const MSystemEvent& event);
    bool OnKey(const MSystemEvent& event);
    void DragBy(int pixels, MInputState input);
    void StepItems(int count, End end);
    void CancelDrag();
    void SetGesture(Gesture newGesture);

    Gesture gesture = Gesture::None;
    MMouseButton button = MMouseButton::Left;
    MRelativeDrag drag{ *this };
    int unusedPixels = 0; // pixels dragged towards the next item
    MControlLook::Range saved; // the positions of both ends that Escape restores
};
