#include "editors/plugin/settings/MNoteWindowWithAttachement.h"

#include "core/text/Translate.h"
#include "editors/plugin/settings/MNoteWindow.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MStatic.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "io/xml/MXMLElement.h"

MNoteWindowWithAttachement::MNoteWindowWithAttachement(MControl& owner, MString name, const MString& title)
    : MWindow(std::move(name),
        { .owner = &owner, .title = title.IsEmpty() ? Translate("Submit preset") : title, .inTaskBar = true })
{
    MNoteWindow::AddInfo(*this,
        Translate("If you click Ok, current settings will be sent to Corvane. We can then make it public in the next "
                  "version or even create a template from it. You can specify info about you, which may be seen by all "
                  "users of the preset. Creators of good presets may also be rewarded with free software."));
    AddLayout<MLayoutGrid>(2);
    nameEdit = AddField("name", "Name");
    emailEdit = AddField("email", "E-mail");
    websiteEdit = AddField("www", "Website");
    notesEdit = AddField("note", "Notes");
    AddLayout<MLayoutOccupyBorder>(ScaleY(4));
    AddOkCancelButtons(*this);
}

MEdit* MNoteWindowWithAttachement::AddField(const char* name, const char* label)
{
    auto& edit = Add<MEdit>(name, MString(), MEditOptions{ .hintText = Translate("Not required") });
    CreateLabel(Translate(label), edit);
    return &edit;
}

MNote::Author MNoteWindowWithAttachement::GetAuthor() const
{
    return { nameEdit->GetText(), emailEdit->GetText(), websiteEdit->GetText(), notesEdit->GetText() };
}

void MNoteWindowWithAttachement::StoreAuthor(MXMLElement& element) const
{
    for (const auto& [name, edit] : { std::pair("Name", nameEdit), { "Email", emailEdit }, { "WWW", websiteEdit } })
        if (!edit->GetText().IsEmpty())
            element.SetAttribute(name, edit->GetText());
    if (!notesEdit->GetText().IsEmpty())
        element.SetText(notesEdit->GetText());
}
