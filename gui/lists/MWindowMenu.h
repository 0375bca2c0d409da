#pragma once

#include "gui/window/MWindow.h"

// A popup that looks like a menu and holds any controls. It closes when another window is activated.
class MWindowMenu : public MWindow {
public:
    explicit MWindowMenu(MString name = {});

    // Gives any window the look and behaviour of a menu.
    static void MakePopup(MControl& window);
};
