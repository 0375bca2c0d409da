#include "gui/controls/MButton.h"

#include "core/text/Translate.h"
#include "gui/draw/MDrawer.h"
#include "gui/style/MStyle.h"
#include "gui/window/MDescriptionReader.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"

namespace {

struct StandardButton {
    const char* text;
    MStdIcon icon;
    MModalValue modalValue;
};

// In the order of MButton::Kind.
constexpr StandardButton standardButtons[] = {
    { "Ok", MStdIcon::OK, MModalValue::OK },
    { "Cancel", MStdIcon::Cancel, MModalValue::Cancel },
    { "Close", MStdIcon::Cancel, MModalValue::Cancel },
    { "Yes", MStdIcon::OK, MModalValue::Yes },
    { "No", MStdIcon::Cancel, MModalValue::No },
    { "Process", MStdIcon::Process, MModalValue::None },
};

} // namespace

MButton::MButton(MControl* parent, MString name, MContentData content)
    : MControlContent(parent, std::move(name))
{
    options.stateLook = true;
    options.clickOnRelease = false;
    SetControlType(MControlType::Button);
    ApplyStyleDefaultSize();
    AssignContent(std::move(content));
}

MButton::MButton(MControl* parent, MString name, const MString& text)
    : MButton(parent, std::move(name), MContentData::FromText(text))
{
}

MButton::MButton(MControl* parent, MString name, MStdIcon icon)
    : MButton(parent, std::move(name), MContentData::FromImage(icon))
{
}

MButton::MButton(MControl* parent, MString name, Kind kind)
    : MButton(parent, std::move(name))
{
    const StandardButton& standard = standardButtons[int(kind)];
    AssignContent(MContentData::FromTextAndImage(Translate(standard.text), standard.icon));
    modalValue = standard.modalValue;
}

void MButton::Press(MPoint point)
{
    MWindows::Get().GetSystem().clicks.button = this;
    if (value) {
        const MControlRef self = this;
        value.Toggle();
        if (!self)
            return;
        PostNotify();
    }
    onClick.Post({ .sender = this, .position = point });
    if (modalValue != MModalValue::None)
        Close(modalValue);
}

void MButton::BlendIntoParent()
{
    SetControlType(MControlType::NoBackground);
    SetContentSpacing({});
    options.tabStop = false;
    options.useParentHelp = true;
}

void MButton::SetSwitched(bool on)
{
    if (value && on != IsSwitched())
        value.Toggle();
}

void MButton::SetValue(MSwitchValue newValue)
{
    const bool isFollowed = static_cast<bool>(std::exchange(value, std::move(newValue)));
    if (GetHelpText().IsEmpty())
        SetHelpText(value.GetHelp());
    if (!isFollowed)
        FollowChange(
            *this, [this] { return IsSwitched(); }, [this] { Invalidate(); });
    Invalidate();
}

void MButton::SetSwitchedContent(std::optional<MContentData> newContent)
{
    switchedContent = std::move(newContent);
    if (switchedContent)
        OnContentChanged(*switchedContent);
    Invalidate();
}

void MButton::MakeGroup(const std::vector<MButton*>& buttons, int& field)
{
    int number = 0;
    for (MButton* button : buttons) {
        button->switchedValue = number++;
        button->SetValue({ MakeSwitch([button, &field] { return field == button->switchedValue; },
            [button, &field](bool on) {
                if (on || button->unswitchable)
                    field = on ? button->switchedValue : button->unswitchedValue;
            }) });
    }
}

const MContentData& MButton::GetContent() const
{
    return switchedContent && IsSwitched() ? *switchedContent : content;
}

MDrawState MButton::GetDrawState() const
{
    MDrawState state = MControlContent::GetDrawState();
    state.clicked = IsSwitched() || IsHeld();
    state.momentary = IsHeld() && !IsSwitched();
    return state;
}

MControlLook MButton::GetLook() const
{
    MControlLook look = MControlContent::GetLook();
    look.defaultButton = IsDefaultControl();
    return look;
}

void MButton::PaintWindowBitmap(MDrawer& drawer)
{
    if (GetControlType() != MControlType::NoBackground) {
        MControlContent::PaintWindowBitmap(drawer);
        return;
    }
    const MDrawState state = GetDrawState();
    const bool isIdle = !state.clicked && !state.highlighted && !state.focused;
    if (flatBackground == FlatBackground::Always || (flatBackground == FlatBackground::UnderMouse && !isIdle))
        GetStyle().DrawFlatButton(drawer, MRect::OfSize(GetSize()), state);
}

bool MButton::OnEvent(const MSystemEvent& event)
{
    switch (event.type) {
    case MSystemEvent::LeftDown:
        Hold(heldByMouse, event.position);
        return true;
    case MSystemEvent::LeftUp:
        LetGo(heldByMouse, event.position, HitTestPoint(event.position));
        return true;
    case MSystemEvent::MouseLeave:
        LetGo(heldByMouse, event.position, false);
        break;
    case MSystemEvent::FocusLost:
    case MSystemEvent::Hidden:
        LetGo(heldByKey, event.position, false);
        break;
    default:
        if (OnEnter(event))
            return true;
    }
    return MControlContent::OnEvent(event);
}

bool MButton::WindowEventHook(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::Activation && !event.activated)
        LetGo(heldByKey, event.position, false);
    return OnEnter(event);
}

bool MButton::OnEnter(const MSystemEvent& event)
{
    if (event.key != MKey::Enter || !event.IsKeyDownOrUp())
        return false;
    if (event.type == MSystemEvent::KeyDown)
        Hold(heldByKey, event.position);
    else
        LetGo(heldByKey, event.position, true);
    return true;
}

void MButton::Hold(bool& holder, MPoint point)
{
    const bool wasHeld = IsHeld();
    holder = true;
    if (wasHeld)
        return;
    Invalidate();
    BeginPress(point);
}

// A release counts only where its press began: the Enter that opened a message must not close it again.
void MButton::LetGo(bool& holder, MPoint point, bool completed)
{
    if (!std::exchange(holder, false) || IsHeld())
        return;
    Invalidate();
    EndPress(point, completed && IsEnabled());
}

void MButton::EndPress(MPoint point, bool completed)
{
    if (completed)
        Press(point);
}

bool MButton::SaveState(MXMLElement& element) const
{
    const bool written = MControlContent::SaveState(element);
    if (!value)
        return written;
    element.SetInt64Attribute("switched", IsSwitched());
    return true;
}

void MButton::LoadState(const MXMLElement& element)
{
    MControlContent::LoadState(element);
    SetSwitched(MDescriptionReader(element).Get("switched", IsSwitched()));
}

void MButton::LoadFromXml(const MXMLElement& element)
{
    MControlContent::LoadFromXml(element);
    const MDescriptionReader reader(element);
    if (!value && reader.Get("switchable", false))
        SetSwitchedVariable(false);
    reader.Read("unswitchable", unswitchable);
    SetSwitched(reader.Get("switched", IsSwitched()));
    reader.Read("switchedvalue", switchedValue);
    reader.Read("unswitchedvalue", unswitchedValue);
    reader.Read("modalvalue", modalValue);
    if (bool shown = true; reader.Read("showbackground", shown))
        SetControlType(shown ? MControlType::Button : MControlType::NoBackground);
}
