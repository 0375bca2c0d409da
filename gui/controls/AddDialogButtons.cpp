#include "gui/controls/AddDialogButtons.h"

#include "gui/controls/MButton.h"
#include "gui/window/layouts/MLayoutSide.h"

void AddDialogButtons(MControl& window, MDialogDefault onEnter)
{
    MLayout& row = window.AddLayout<MLayoutBottom>();
    window.MoveLayoutToFront(row);
    MButton& ok = row.Add<MButton>("buttonok", MStdIcon::OK);
    ok.modalValue = MModalValue::OK;
    row.Add<MButton>("buttoncancel", MStdIcon::Cancel).modalValue = MModalValue::Cancel;
    if (onEnter == MDialogDefault::OK)
        ok.SetDefaultControl();
}
