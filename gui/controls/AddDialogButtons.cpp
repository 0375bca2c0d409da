#include "gui/controls/AddDialogButtons.h"

#include "gui/window/layouts/MLayoutSide.h"

MDialogButtons AddDialogButtons(MControl& window, const std::vector<MDialogButton>& buttons, int defaultButton)
{
    MLayout& row = window.AddLayout<MLayoutBottom>();
    window.MoveLayoutToFront(row);
    std::vector<MButton*> made;
    for (const MDialogButton& wanted : buttons) {
        MButton& button = row.Add<MButton>(wanted.name, wanted.kind);
        if (wanted.content)
            button.SetContentData(*wanted.content);
        if (std::ssize(made) == defaultButton)
            button.SetDefaultControl();
        made.push_back(&button);
    }
    return { row, *made.at(0), made.size() > 1 ? made[1] : nullptr };
}

MDialogButtons AddDialogButtons(MControl& window, MDialogDefault onEnter)
{
    return AddDialogButtons(window, { { "buttonok", MButton::Kind::OK }, { "buttoncancel", MButton::Kind::Cancel } },
        onEnter == MDialogDefault::OK ? 0 : -1);
}

MDialogButtons AddOkCancelButtons(MControl& window, MDialogCancel cancel)
{
    std::vector<MDialogButton> buttons = { { "okbutton", MButton::Kind::OK } };
    if (cancel == MDialogCancel::With)
        buttons.push_back({ "cancelbutton", MButton::Kind::Cancel });
    const MDialogButtons row = AddDialogButtons(window, buttons);
    row.first.layout.minimalClientSize.height = 20;
    return row;
}

MDialogButtons AddCloseButton(MControl& window)
{
    return AddDialogButtons(window, { { "closebutton", MButton::Kind::Close } });
}
