#include "gui/lists/MStringListBoxWithTreeWindow.h"

#include "gui/controls/AddDialogButtons.h"
#include "gui/window/Rules.h"

MStringListBoxWithTreeWindow::MStringListBoxWithTreeWindow(MString name, const MWindowSetup& setup, MString rootText)
    : MWindow(std::move(name), setup)
    , entries(AddClient<MStringListBoxWithTree>("entries", std::move(rootText)))
{
    EnableIf(AddOkCancelButtons(*this).first, [this] { return entries.GetSelection().has_value(); });
    On(*this, entries.onActivate, [this] { Close(MModalValue::OK); });
}
