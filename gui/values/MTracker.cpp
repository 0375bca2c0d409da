#include "gui/values/MTracker.h"

#include "gui/controls/WriteControlHelp.h"
#include "gui/style/MStyle.h"

MTracker::MTracker(MControl* parent, MString name, MValueHandle value, MValueHandle maxValue)
    : MDraggableValue(parent, std::move(name), MControlType::Tracker, std::move(value), std::move(maxValue))
{
    stepsPerPixel = 1;
    stepsPerNotch = 4;
}

MControlLook MTracker::GetLook() const
{
    MControlLook look = MDraggableValue::GetLook();
    look.valueButton = valueEntryStrip;
    return look;
}

bool MTracker::IsTextArea(MPoint point) const
{
    return GetStyle().GetTrackerValueRectangle(GetLook()).Contains(point);
}

MTracker::Gesture MTracker::BeginGesture(const MSystemEvent& press)
{
    if (press.input.control || press.GetButton() == MMouseButton::Middle)
        return Gesture::RelativeDrag;
    const bool wantsText = WantsText(FromWindow(press.position), press.input);
    if (press.GetButton() == MMouseButton::Left || IsInterval())
        return wantsText ? Gesture::AskText : Gesture::AbsoluteDrag;
    if (!wantsText)
        ResetValues();
    return Gesture::None;
}

void MTracker::FollowPointer(const MSystemEvent& event, End end)
{
    SetNormalizedValue(GetStyle().TrackerPositionToValue(GetLook(), FromWindow(event.position).x), end);
}

void MTracker::WriteHelp(MXMLElement& help) const
{
    MDraggableValue::WriteHelp(help);
    WriteControlHelp(help, IsInterval() ? "Interval tracker" : "Tracker",
        "Tracker (also known as a slider) is an alternative to common knob control. However the tracker is typically "
        "quite small, easy to use and capable of quite high precision and in most cases provides immediate text or "
        "similar representation of value you are editing.");
    if (IsInterval())
        AddIntervalHints(help);
    else
        AddHints(help);
}

void MTracker::AddIntervalHints(MXMLElement& help) const
{
    AddHelpHint(help, "<control>Click/drag using left mouse button</control> to change the bottom limit.");
    if (textEntryEnabled)
        AddHelpHint(help, "<control>Shift + left mouse button</control> lets you edit the bottom value as text.");
    AddHelpHint(help, "<control>Click/drag using right mouse button</control> to change the top limit.");
    if (textEntryEnabled)
        AddHelpHint(help, "<control>Shift + right mouse button</control> lets you edit the top value as text.");
    AddHelpHint(help,
        "<control>Mouse wheel</control>, <control>arrow keys</control> and vertical drag using <control>middle mouse "
        "button</control> or using <control>left mouse button while holding Ctrl</control> modifies the bottom limit "
        "more accurately.");
    AddHelpHint(help, restoreHint);
    AddHelpHint(help,
        "<control>Home key</control> sets the bottom limit to its lowest value, <control>End key</control> to its "
        "highest. Hold <control>Alt</control> to do the same with the top limit.");
}
