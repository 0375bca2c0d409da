#pragma once

#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"

// A control that is a window from the start. Its constructor reads like its table of contents:
//
//     MRenameWindow::MRenameWindow(MControl& owner)
//         : MWindow("RenameWindow", { .owner = &owner, .title = Translate("Rename") })
//     {
//         MLayout& buttons = AddLayout<MLayoutBottom>();
//         buttons.Add<MButton>("ok", ...);
//         buttons.Add<MButton>("cancel", ...);
//         AddClient<MEdit>("name", ...);
//     }
//
// Controls of other classes, like menus, become windows through MTopLevel::Create.
class MWindow : public MControl {
public:
    // `name` is also the name of the window's state file.
    explicit MWindow(MString name = {}, const MWindowSetup& setup = {})
        : MControl(nullptr, std::move(name))
    {
        GetTopLevel().Create(setup);
    }
};
