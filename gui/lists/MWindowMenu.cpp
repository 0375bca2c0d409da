/*
 * Turns a window into a menu-like popup: placement and closing are options of its top-level
 * window, while control type and caption are set on the control itself.
 */
#include "gui/lists/MWindowMenu.h"

MWindowMenu::MWindowMenu(MString name)
    : MWindow(std::move(name))
{
    MakePopup(*this);
}

void MWindowMenu::MakePopup(MControl& window)
{
    MWindowOptions& options = window.GetTopLevel().options;
    options.moveToScreenCenter = false;
    options.autoSaveState = false;
    options.activateOnMouse = true;
    options.closeOnDeactivate = options.keepsClosingClick = true;
    window.SetControlType(MControlType::Menu);
    window.SetCaptionType(MCaptionType::None);
}
