#pragma once

#include "gui/controls/AddDialogButtons.h"
#include "gui/window/Rules.h"

// "Ok" and "Cancel" for a window whose changes take effect at once. Only that button takes them back.
inline void AddRevertButtons(MControl& window, std::function<void()> revert)
{
    window.SetCaptionButtons({ .close = false, .maximize = false, .minimize = false });
    MButton& cancel = *AddOkCancelButtons(window).second;
    cancel.modalValue = MModalValue::None; // whoever waits for the window finds the changes gone already
    On(cancel, cancel.onClick, [&window, revert = std::move(revert)] {
        revert();
        window.Close(MModalValue::Cancel);
    });
}
