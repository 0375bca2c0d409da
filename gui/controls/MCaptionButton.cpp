#include "gui/controls/MCaptionButton.h"

#include "core/text/MFormat.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/window/Rules.h"
#include "io/xml/MXMLElement.h"

MCaptionButton::MCaptionButton(MControl& owner, MString name, MContentData content)
    : owner(owner)
    , name(std::move(name))
    , content(std::move(content))
{
}

MCaptionButton::~MCaptionButton()
{
    delete button.Get();
}

MButton* MCaptionButton::GetShownButton() const
{
    return static_cast<MButton*>(button.Get());
}

void MCaptionButton::SetContentData(MContentData newContent)
{
    content = std::move(newContent);
    owner.Repaint();
}

void MCaptionButton::SetHelpText(MString text)
{
    helpText = std::move(text);
    if (button)
        button->SetHelpText(helpText);
}

void MCaptionButton::SetVisible(bool newVisible)
{
    if (std::exchange(visible, newVisible) != newVisible)
        owner.Repaint();
}

void MCaptionButton::SetEnabled(bool newEnabled)
{
    enabled = newEnabled;
    if (button)
        button->SetEnabled(enabled);
}

void MCaptionButton::SetSwitchedVariable(MValueStorage<bool> variable)
{
    switchable = true;
    switched = variable;
    if (button)
        GetShownButton()->SetSwitchedVariable(switched);
}

void MCaptionButton::SetValue(MSwitchValue newValue)
{
    const bool isFollowed = static_cast<bool>(std::exchange(value, std::move(newValue)));
    SetSwitchedVariable(value && value.IsOn());
    if (helpText.IsEmpty())
        SetHelpText(value.GetHelp());
    if (!isFollowed)
        Follow(owner, [this] { SetSwitched(value ? value.IsOn() : IsSwitched()); });
}

void MCaptionButton::SetSwitchedContent(std::optional<MContentData> newContent)
{
    switchedContent = std::move(newContent);
    owner.Repaint();
}

void MCaptionButton::SetSwitched(bool on)
{
    if (button)
        GetShownButton()->SetSwitched(on);
    switched.Set(on);
}

MButton& MCaptionButton::UpdateButton(MControl& panel, int index)
{
    if (!button) {
        button = &MCaptionPanel::CreateButton(panel, Format(u"Button{0}", index), content);
        button->onClick.Connect(this, &MCaptionButton::OnButtonClick);
    }
    MButton& shown = *GetShownButton();
    shown.layout.minimalClientSize.width = minimalWidth;
    shown.SetContentData(content);
    shown.SetSwitchedContent(switchedContent);
    shown.SetHelpText(helpText);
    shown.SetVisible(visible);
    shown.SetEnabled(enabled);
    if (switchable)
        shown.SetSwitchedVariable(switched);
    return shown;
}

void MCaptionButton::OnButtonClick(const MOnClickParams&)
{
    if (value) {
        const MControlRef shown = button;
        value.Toggle();
        if (!shown)
            return;
        SetSwitched(value.IsOn());
    } else if (switchable) {
        switched.Set(GetShownButton()->IsSwitched());
    }
    onClick.Send({ .sender = this, .item = this });
}

bool MCaptionButton::SaveState(MXMLElement& element) const
{
    if (switchable)
        element.SetInt64Attribute(name, IsSwitched());
    return switchable;
}

void MCaptionButton::LoadState(const MXMLElement& element)
{
    if (const MString* text = element.FindAttribute(name); text != nullptr && switchable)
        SetSwitched(static_cast<std::uint8_t>(text->ToInteger()) != 0);
}
