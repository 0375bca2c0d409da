#include "gui/controls/MCheckBox.h"

#include "gui/style/MStyle.h"
#include "gui/window/Rules.h"
#include "io/xml/MXMLElement.h"

namespace {

MCheckBoxState ReadState(const MXMLElement& element, const char* name, MCheckBoxState otherwise)
{
    const MString* text = element.FindAttribute(name);
    return text != nullptr ? MCheckBoxState(std::clamp<std::int64_t>(text->ToInteger(), 0, 2)) : otherwise;
}

} // namespace

MCheckBox::MCheckBox(MControl* parent, MString name, MContentData content, MValueStorage<bool> variable)
    : MControlContent(parent, std::move(name), std::move(content))
    , defaultState(variable.Get() ? MCheckBoxState::On : MCheckBoxState::Off)
{
    options.stateLook = true;
    layout.ratio.y = 0;
    SetControlType(MControlType::CheckBox);
    ApplyStyleDefaultSize();
    SetStateVariable(variable);
    FollowChange(
        *this, [this] { return GetState(); }, [this] { Invalidate(); });
}

MCheckBox::MCheckBox(MControl* parent, MString name, const MString& text, MValueStorage<bool> variable)
    : MCheckBox(parent, std::move(name), MContentData::FromItemText(text), variable)
{
}

MCheckBox::MCheckBox(MControl* parent, MString name, MValueHandle value)
    : MCheckBox(parent, std::move(name), MSwitchValue{ value }.GetLabel())
{
    SetValue({ std::move(value) });
}

MCheckBoxState MCheckBox::GetState() const
{
    return !value.IsOn() ? MCheckBoxState::Off : grayed ? MCheckBoxState::Grayed : MCheckBoxState::On;
}

void MCheckBox::StoreState(MCheckBoxState state)
{
    if (state == GetState())
        return;
    grayed = state == MCheckBoxState::Grayed;
    Invalidate();
    if (value.IsOn() != (state != MCheckBoxState::Off))
        value.Toggle(); // at last, since it may destroy the box
}

void MCheckBox::SetState(MCheckBoxState state)
{
    if (group.empty() || state == GetState())
        return StoreState(state);
    const MControlRef chosen = this;
    for (const MControlRef& member : std::vector(group))
        if (auto* box = static_cast<MCheckBox*>(member.Get()))
            box->StoreState(member == chosen ? MCheckBoxState::On : MCheckBoxState::Off);
}

void MCheckBox::SetValue(MSwitchValue newValue)
{
    value = std::move(newValue);
    grayed = false;
    if (GetHelpText().IsEmpty())
        SetHelpText(value.GetHelp());
    Invalidate();
}

void MCheckBox::Toggle()
{
    const MControlRef self = this;
    if (threeState)
        SetState(MCheckBoxState((int(GetState()) + 1) % 3));
    else
        SetChecked(!IsChecked());
    if (self)
        PostNotify();
}

void MCheckBox::MakeGroup(const std::vector<MCheckBox*>& boxes)
{
    for (MCheckBox* box : boxes) {
        box->group.assign(boxes.begin(), boxes.end());
        box->Invalidate();
    }
}

MCheckBox* MCheckBox::GetSelectedInGroup() const
{
    for (const MControlRef& member : group)
        if (auto* box = static_cast<MCheckBox*>(member.Get()); box != nullptr && box->IsChecked())
            return box;
    return nullptr;
}

void MCheckBox::SetStateImage(MCheckBoxState state, const MBitmap* picture, std::uint8_t alpha)
{
    images.at(int(state)) = { picture, alpha };
    Invalidate();
}

MSize MCheckBox::GetContentSize()
{
    return MControlContent::GetContentSize() + MSize{ GetStyle().GetMetric(MLayoutSpace::CheckBoxIconSize), 0 };
}

MControlLook MCheckBox::GetLook() const
{
    MControlLook look = MControlContent::GetLook();
    const Image& image = images[int(GetState())];
    look.check = { GetState(), !group.empty() || value.item != MSwitchValue::noItem, image.picture, image.alpha };
    return look;
}

bool MCheckBox::OnEvent(const MSystemEvent& event)
{
    const bool enter = event.key == MKey::Enter;
    if (event.type == MSystemEvent::LeftDown || (enter && event.type == MSystemEvent::KeyDown)) {
        Toggle();
        return true;
    }
    return (enter && event.type == MSystemEvent::KeyUp) || MControlContent::OnEvent(event);
}

bool MCheckBox::SaveState(MXMLElement& element) const
{
    MControlContent::SaveState(element);
    element.SetInt64Attribute("check", int(GetState()));
    return true;
}

// Each box of a group has its own entry in the state file.
void MCheckBox::LoadState(const MXMLElement& element)
{
    MControlContent::LoadState(element);
    StoreState(ReadState(element, "check", defaultState));
}

void MCheckBox::LoadFromXml(const MXMLElement& element)
{
    MControlContent::LoadFromXml(element);
    if (const MString* text = element.FindAttribute("threestate"))
        threeState = text->ToInteger() != 0;
    defaultState = ReadState(element, "default", defaultState);
    SetState(ReadState(element, "check", GetState()));
}
