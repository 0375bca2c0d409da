#pragma once

#include "gui/values/MControlValue.h"
#include "gui/window/input/MRelativeDrag.h"

// The manners that trackers, knobs, rotators, value buttons and arrow sliders have in common: drag, reset, wheel, keys
// and the click that opens text entry. A subclass says only where it differs.
class MDraggableValue : public MControlValue {
public:
    MStdCursor GetCursor(MPoint point) const override;

protected:
    // What a press has begun. It lasts until that button goes up; other buttons are ignored meanwhile.
    enum class Gesture {
        None,
        RelativeDrag, // the pointer is hidden, and its way counts
        AbsoluteDrag, // see FollowPointer
        CancelledDrag,
        AskText, // on release
        Click, // see OnClick
    };

    using MControlValue::MControlValue;

    // For presses and double clicks. May act at once instead, and then answers None.
    virtual Gesture BeginGesture(const MSystemEvent& press);
    virtual void FollowPointer(const MSystemEvent&, End) { }
    virtual void OnClick(const MSystemEvent& /*release*/) { }

    // Where a click opens text entry without Shift.
    virtual bool IsTextArea(MPoint) const { return false; }
    // Along which a relative drag goes, up or to the right.
    virtual MAxis GetDragAxis() const { return MAxis::Vertical; }
    virtual MStdCursor GetIdleCursor() const;
    bool WantsText(MPoint point, MInputState input) const;

    // Those for a single value, after WriteControlHelp.
    void AddHints(
        MXMLElement& help, const char* fineAdjustment = fineAdjustmentHint, const char* text = textHint) const;
    static const char *const fineAdjustmentHint, *const restoreHint, *const textHint;

    bool OnEvent(const MSystemEvent& event) override;

    int stepsPerPixel = 4; // with Ctrl or the middle button it is always one
    int stepsPerNotch = 1;
    bool escapeRestores = true;

private:
    Gesture GetGesture() const;
    bool IsDragging() const;
    End GetEditedEnd(MInputState input) const;
    End GetButtonEnd() const;

    void OnPress(const MSystemEvent& event);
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
    int unusedPixels = 0; // of the way to the next item
    MControlLook::Range saved; // both ends, at the press
};
