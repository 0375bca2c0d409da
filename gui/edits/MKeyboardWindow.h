#pragma once

#include "gui/window/MWindow.h"

class MEdit;

// A keyboard on the screen with a twin of an edit, laid over that edit, which owns it. However it is closed, the edit
// gets the text.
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
