/*
 * Adds a menu of ready texts to an edit field. The button and the Up and Down keys open it through
 * ShowMenu, which returns while the menu is still open; the choice is fetched in OnDropDownClosed,
 * put into the field and posted like a change by the user.
 */
#include "gui/edits/MComboEdit.h"

#include "core/text/MStringList.h"
#include "gui/controls/MButton.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/lists/MMenu.h"
#include "io/xml/MXMLElement.h"

MComboEdit::MComboEdit(MControl* parent, MString name, MString text, MEditOptions editOptions)
    : MEdit(parent, std::move(name), std::move(text), std::move(editOptions))
    , dropDown(std::make_unique<MMenu>())
{
    AddButton("Menu", MContentData::FromImage(MStdIcon::Down)).onClick.Connect(this, &MComboEdit::OnMenuButton);
    dropDown->onClose.Connect(this, &MComboEdit::OnDropDownClosed);
}

// Defined here, where MMenu is a complete type, as deleting it requires.
MComboEdit::~MComboEdit() = default;

void MComboEdit::SetItems(const MStringList& texts)
{
    dropDown->ClearItems();
    for (const MString& text : texts)
        dropDown->AddNewItem(MContentData::FromItemText(text), 0);
}

void MComboEdit::ShowMenu()
{
    // Moving the focus can run code that deletes this control, so the reference is checked before
    // a member is used again.
    const MControlRef self = this;
    SetFocus(); // typing goes on here afterwards
    if (self)
        dropDown->ShowModeless(this);
}

void MComboEdit::OnDropDownClosed(const MOnNotifyParams&)
{
    const MMenuItem* chosen = dropDown->GetChosenItem();
    // Closing without a choice, or choosing the text that is there already, notifies nobody.
    if (chosen == nullptr || chosen->content.GetText() == GetText())
        return;
    SetText(chosen->content.GetText());
    PostNotify();
}

bool MComboEdit::OnEvent(const MSystemEvent& event)
{
    if (!event.IsKeyDownOrUp() || (event.key != MKey::Up && event.key != MKey::Down))
        return MEdit::OnEvent(event);
    if (event.type == MSystemEvent::KeyDown)
        ShowMenu();
    // The release of Up or Down is taken as well, though only the press opens the menu, so that
    // MEdit doesn't get half a keystroke.
    return true;
}

void MComboEdit::LoadFromXml(const MXMLElement& element)
{
    MEdit::LoadFromXml(element);
    MStringList texts;
    if (const MXMLElement* items = element.FindSubItem("items"))
        for (int i = 0; i < items->GetSubItemCount(); ++i)
            if (const MXMLElement& item = items->GetSubItem(i); item.GetName().EqualsNoCase("item"))
                texts.Add(item.GetRequiredAttribute("text"));
    // Replaces the earlier items, also when the element has none: the menu is then empty.
    SetItems(texts);
}

void MComboEdit::WriteHelp(MXMLElement& help) const
{
    MEdit::WriteHelp(help);
    WriteControlHelp(help, "Combo-edit",
        "Combo-edit control is editable like normal editor, however you can use button located on the right side to "
        "show a menu containing predefined values ",
        { "<control>Up, Down or Space key</control> or a click on the button shows the menu." });
}
