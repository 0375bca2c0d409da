#include "gui/values/MDraggableValue.h"

#include "gui/controls/WriteControlHelp.h"
#include "gui/window/MWindows.h"

namespace {

// Steps are made for values of about a thousand of them. Those with fewer items than this would fly past in steps, and
// so are moved item by item: one for each notch, and all of them in about this many pixels.
constexpr int itemTravel = 250;
constexpr int maximalPixelsPerItem = 10;

bool HasFewItems(const MValue& value)
{
    return value.GetItemCount() > 0 && value.GetItemCount() <= itemTravel;
}

} // namespace

const char* const MDraggableValue::fineAdjustmentHint
    = "<control>Mouse wheel</control>, <control>arrow keys</control> and vertical drag using <control>middle mouse "
      "button</control> or using <control>left mouse button while holding Ctrl</control> modifies the value more "
      "accurately.";
const char* const MDraggableValue::restoreHint
    = "<control>Esc or Backspace keys</control> restore the original value when hit during dragging.";
const char* const MDraggableValue::textHint
    = "<control>Shift + left mouse button</control> lets you edit the value as text.";

void MDraggableValue::AddHints(MXMLElement& help, const char* fineAdjustment, const char* text) const
{
    AddHelpHint(help, "<control>Click/drag using left mouse button</control> to change the value.");
    AddHelpHint(help, "<control>Right mouse button</control> selects default value.");
    AddHelpHint(help, fineAdjustment);
    AddHelpHint(help, "<control>Home</control> sets the lowest value, <control>End</control> the highest.");
    AddHelpHint(help, restoreHint);
    if (textEntryEnabled)
        AddHelpHint(help, text);
}

bool MDraggableValue::OnEvent(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::MouseLeave)
        SetGesture(Gesture::None);
    if (GetValue() == nullptr)
        return MControlValue::OnEvent(event);
    if (event.type == MSystemEvent::DataLoaded)
        SavePositions();

    if (event.IsPress() || event.IsDoubleClick())
        OnPress(event);
    else if (event.IsRelease())
        OnRelease(event);
    else if (event.type == MSystemEvent::MouseMove && IsDragging())
        OnMove(event);
    else if (event.type == MSystemEvent::MouseWheel && HasFewItems(*GetValue()))
        StepItems(event.GetWheelSteps(), GetEditedEnd(event.input));
    else if (event.type == MSystemEvent::MouseWheel)
        StepValue(event.GetWheelSteps() * stepsPerNotch, GetEditedEnd(event.input));
    else
        return OnKey(event) || MControlValue::OnEvent(event);
    return true;
}

// ---- The mouse

// A gesture also ends when another control has taken the mouse capture.
MDraggableValue::Gesture MDraggableValue::GetGesture() const
{
    return IsPressed(button) ? gesture : Gesture::None;
}

bool MDraggableValue::IsDragging() const
{
    const Gesture now = GetGesture();
    return now == Gesture::RelativeDrag || now == Gesture::AbsoluteDrag || now == Gesture::CancelledDrag;
}

MControlValue::End MDraggableValue::GetEditedEnd(MInputState input) const
{
    return IsInterval() && input.alt ? End::Upper : End::Lower;
}

MControlValue::End MDraggableValue::GetButtonEnd() const
{
    return IsInterval() && button == MMouseButton::Right ? End::Upper : End::Lower;
}

bool MDraggableValue::WantsText(MPoint point, MInputState input) const
{
    return textEntryEnabled && (input.shift || IsTextArea(point));
}

MDraggableValue::Gesture MDraggableValue::BeginGesture(const MSystemEvent& press)
{
    if (press.GetButton() == MMouseButton::Right) {
        ResetValues();
        return Gesture::None;
    }
    const bool wantsText
        = press.GetButton() == MMouseButton::Left && WantsText(FromWindow(press.position), press.input);
    return wantsText ? Gesture::AskText : Gesture::RelativeDrag;
}

void MDraggableValue::SetGesture(Gesture newGesture)
{
    if (std::exchange(gesture, newGesture) != newGesture)
        RefreshCursor();
}

void MDraggableValue::OnPress(const MSystemEvent& event)
{
    if (GetGesture() != Gesture::None && event.GetButton() != button)
        return;
    button = event.GetButton();
    drag.Begin(event.position);
    unusedPixels = 0;
    SavePositions();
    SetGesture(BeginGesture(event));
    if (gesture == Gesture::AbsoluteDrag)
        FollowPointer(event, GetButtonEnd());
}

void MDraggableValue::SavePositions()
{
    saved = { GetValue()->GetNormalized(), IsInterval() ? GetValue(End::Upper)->GetNormalized() : 1 };
}

// As with a button, letting go elsewhere takes a click back.
void MDraggableValue::OnRelease(const MSystemEvent& event)
{
    if (event.GetButton() != button)
        return;
    const Gesture ended = gesture;
    if (ended == Gesture::RelativeDrag)
        drag.End();
    SetGesture(Gesture::None);
    if ((ended != Gesture::AskText && ended != Gesture::Click) || !HitTestPoint(event.position))
        return;
    ReleaseCapture(); // a menu or dialog that opens now needs the mouse
    if (ended == Gesture::AskText)
        AskValue(GetButtonEnd());
    else
        OnClick(event);
}

void MDraggableValue::OnMove(const MSystemEvent& event)
{
    if (gesture == Gesture::AbsoluteDrag)
        FollowPointer(event, GetButtonEnd());
    if (gesture != Gesture::RelativeDrag)
        return;
    const MPoint delta = drag.Move(event.position);
    DragBy(GetDragAxis() == MAxis::Vertical ? -delta.y : delta.x, event.input);
}

void MDraggableValue::DragBy(int pixels, MInputState input)
{
    const End end = GetEditedEnd(input);
    const bool fine = input.control || button == MMouseButton::Middle;
    if (!HasFewItems(*GetValue())) {
        StepValue(pixels * (fine ? 1 : stepsPerPixel), end);
        return;
    }
    const int pixelsPerItem = std::min(itemTravel / GetValue()->GetItemCount() * (fine ? 4 : 1), maximalPixelsPerItem);
    unusedPixels += pixels;
    StepItems(unusedPixels / pixelsPerItem, end);
    unusedPixels %= pixelsPerItem;
}

// Steps one item at a time, since a value may treat a larger count as a single step.
void MDraggableValue::StepItems(int count, End end)
{
    Change(end, [&](MValue& edited) {
        int done = 0;
        while (done < std::abs(count) && edited.Step(count > 0 ? 1 : -1))
            ++done;
        return done > 0;
    });
}

// The drag stays cancelled, or the least twitch before the release would change the value again.
void MDraggableValue::CancelDrag()
{
    if (gesture == Gesture::RelativeDrag)
        drag.End();
    SetGesture(Gesture::CancelledDrag);
    const auto restore
        = [](MValue& end, double position) { return end.GetNormalized() != position && end.SetNormalized(position); };
    Change(End::Lower, [&](MValue& lower) {
        const bool upperChanged = IsInterval() && restore(*GetValue(End::Upper), saved.end);
        return restore(lower, saved.start) || upperChanged;
    });
}

MStdCursor MDraggableValue::GetIdleCursor() const
{
    return GetDragAxis() == MAxis::Vertical ? MStdCursor::ArrowUpDown : MStdCursor::ArrowLeftRight;
}

MStdCursor MDraggableValue::GetCursor(MPoint point) const
{
    if (GetValue() == nullptr)
        return MControlValue::GetCursor(point);
    if (IsDragging())
        return gesture == Gesture::RelativeDrag ? MStdCursor::Hollow : MStdCursor::Arrow;
    return WantsText(point, MWindows::Get().GetInputState()) ? MStdCursor::Link : GetIdleCursor();
}

// ---- Keys

bool MDraggableValue::OnKey(const MSystemEvent& event)
{
    if (!event.IsKeyDownOrUp())
        return false;
    const bool down = event.type == MSystemEvent::KeyDown;
    const End end = GetEditedEnd(event.input);
    switch (event.key) {
    case MKey::Home:
    case MKey::End:
        if (down)
            SetNormalizedValue(event.key == MKey::End ? 1 : 0, end);
        return true;
    case MKey::Left:
    case MKey::Down:
        StepValue(down ? -1 : 0, end);
        return true;
    case MKey::Right:
    case MKey::Up:
        StepValue(down ? 1 : 0, end);
        return true;
    case MKey::Escape:
    case MKey::Backspace:
        if (!IsDragging())
            return false;
        if (down)
            CancelDrag();
        return true;
    default:
        return false;
    }
}
