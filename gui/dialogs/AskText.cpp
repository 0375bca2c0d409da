#include "gui/dialogs/AskText.h"

#include "gui/dialogs/RunDialog.h"

std::optional<MString> AskText(const MString& prompt, const MString& proposal, MControl* parent)
{
    return AskText({ .owner = parent, .info = MContentData::FromText(prompt), .text = proposal });
}

std::optional<MString> AskText(const MEditTextDialog::Setup& setup)
{
    MEditTextDialog dialog(setup);
    if (RunDialog(dialog, setup.owner) != MModalValue::OK)
        return {};
    return dialog.GetText();
}
