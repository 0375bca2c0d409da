#pragma once

#include "gui/window/MWindow.h"

class MEdit;

// An on-screen keyboard with a copy of an edit, laid over that edit, which owns the window. However the window is
// closed, the text goes back to the edit.
class MKeyboardWindow : public MWindow {
public:
    explicit MKeyboardWindow(MEdit& original);

private:
    MEdit& AddTwin();
    void PlaceOverOriginal();
    void OnClosed(const MOnNotifyParams&);

    MEdit& original;
    MEdit& twin;
};
