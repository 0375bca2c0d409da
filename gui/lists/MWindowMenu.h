#pragma once

#include "gui/window/MWindow.h"

// A popup that looks like a menu and holds any controls. It closes when another window is activated.
class MWindowMenu : public MWindow {
public:
    explicit MWindowMenu(MString name = {});
};

// Gives a window that has been created the look and the manners of a menu.
void MakePopup(MControl& window);
