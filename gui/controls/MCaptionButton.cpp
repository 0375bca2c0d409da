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

void MCaptionButton::SetValue(MSwitchValue newValue)
{
    value = std::move(newValue);
    if (helpText.IsEmpty())
        SetHelpText(value.GetHelp());
    if (button)
        GetShownButton()->SetValue(value);
}

void MCaptionButton::SetSwitchedContent(std::optional<MContentData> newContent)
{
    switchedContent = std::move(newContent);
    owner.Repaint();
}

void MCaptionButton::SetSwitched(bool on)
{
    if (value && on != IsSwitched())
        value.Toggle();
}

MButton& MCaptionButton::UpdateButton(MControl& panel, int index)
{
    if (!button) {
        button = &MCaptionPanel::CreateButton(panel, Format(u"Button{0}", index), content);
        button->onClick.Connect(this, &MCaptionButton::OnButtonClick);
        if (value)
            GetShownButton()->SetValue(value);
    }
    MButton& shown = *GetShownButton();
    shown.layout.minimalClientSize.width = minimalWidth;
    shown.SetContentData(content);
    shown.SetSwitchedContent(switchedContent);
    shown.SetHelpText(helpText);
    shown.SetVisible(visible);
    shown.SetEnabled(enabled);
    return shown;
}

bool MCaptionButton::SaveState(MXMLElement& element) const
{
    if (value)
        element.SetInt64Attribute(name, IsSwitched());
    return static_cast<bool>(value);
}

void MCaptionButton::LoadState(const MXMLElement& element)
{
    if (const MString* text = element.FindAttribute(name); text != nullptr && value)
        SetSwitched(static_cast<std::uint8_t>(text->ToInteger()) != 0);
}
