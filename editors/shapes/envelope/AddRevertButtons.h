#pragma once

#include "gui/controls/AddDialogButtons.h"
#include "gui/window/Rules.h"

// "Ok" and "Cancel" for a window whose changes take effect at once. Only "Cancel" undoes them.
inline void AddRevertButtons(MControl& window, std::function<void()> revert)
{
    window.SetCaptionButtons({ .close = false, .maximize = false, .minimize = false });
    MButton& cancel = *AddOkCancelButtons(window).second;
    cancel.modalValue = MModalValue::None; // so that the changes are undone before the window closes
    On(cancel, cancel.onClick, [&window, revert = std::move(revert)] {
        revert();
        window.Close(MModalValue::Cancel);
    });
}
