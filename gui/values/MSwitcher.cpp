#include "gui/values/MSwitcher.h"

#include "gui/controls/MRepeaterButton.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/window/layouts/MLayoutSide.h"

MSwitcher::MSwitcher(MControl* parent, MString name, MValueHandle value)
    : MControlValue(parent, std::move(name), MControlType::Switcher, std::move(value))
{
    AddArrow("Up", MStdIcon::Right, 1);
    AddArrow("Down", MStdIcon::Left, -1);
}

void MSwitcher::AddArrow(MString name, MStdIcon icon, int direction)
{
    MButton& arrow = AddLayout<MLayoutRight>().Add<MRepeaterButton>(std::move(name), icon);
    arrow.BlendIntoParent();
    arrow.layout.sizeIsMinimal = true;
    arrow.tag = direction;
    arrow.onClick.Connect(this, &MSwitcher::OnArrow);
}

void MSwitcher::OnArrow(const MOnClickParams& click)
{
    Increment(static_cast<int>(click.sender->tag));
    SetFocus();
}

void MSwitcher::Increment(int direction)
{
    Change(End::Lower, [&](MValue& edited) { return edited.Increment(direction, 0); });
}

bool MSwitcher::OnEvent(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::LeftDown && HasValueMenu())
        return true;
    if (event.type == MSystemEvent::LeftUp && HasValueMenu() && HitTestPoint(event.position)) {
        ReleaseCapture();
        ShowValueMenu();
        return true;
    }
    if (event.type == MSystemEvent::MouseWheel) {
        StepValue(event.GetWheelSteps());
        return true;
    }
    return OnKey(event) || MControlValue::OnEvent(event);
}

bool MSwitcher::OnKey(const MSystemEvent& event)
{
    const bool down = event.type == MSystemEvent::KeyDown;
    if (!event.IsKeyDownOrUp())
        return false;
    if (event.key == MKey::Up || event.key == MKey::Down) {
        if (down)
            Increment(event.key == MKey::Up ? 1 : -1);
        return true;
    }
    if (event.key != MKey::Enter || !HasValueMenu())
        return false;
    if (down)
        ShowValueMenu();
    return true;
}

MStdCursor MSwitcher::GetCursor(MPoint point) const
{
    return HasValueMenu() ? MStdCursor::Link : MControlValue::GetCursor(point);
}

void MSwitcher::WriteHelp(MXMLElement& help) const
{
    MControlValue::WriteHelp(help);
    WriteControlHelp(help, "Switcher",
        "Switcher is an alternative to tracker or knob controls, but it has only a limited set of values.",
        { "<control>Left mouse button</control> shows a menu with list of all possible values. This function might be "
          "unavailable in certain cases when the number of possible values is too high.",
            "<control>Up</control> and <control>down</control> arrow keys, <control>buttons</control> in the control "
            "and <control>mouse-wheel</control> increase or decrease the value." });
}
