#include "gui/dialogs/files/AddActionButton.h"

#include "core/text/Translate.h"

MButton& AddActionButton(MLayout& row, MActionButtons look, const char* name, const char* text)
{
    MButton& button = row.Add<MButton>(name, Translate(text));
    if (look == MActionButtons::Small)
        button.SetControlType(MControlType::NoBackground);
    button.options.tabStop = false;
    return button;
}
