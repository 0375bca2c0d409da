#include "gui/dialogs/RunDialog.h"

#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

namespace {

class ForcedCursorPause {
public:
    ForcedCursorPause() { MWindows::Get().ResetForcedCursor(); }
    ~ForcedCursorPause()
    {
        if (cursor)
            MWindows::Get().SetForcedCursor(*cursor);
    }

private:
    const std::optional<MStdCursor> cursor = MWindows::Get().GetForcedCursor();
};

} // namespace

MModalValue RunDialog(MControl& dialog, MControl* parent)
{
    MControl* owner = parent != nullptr ? FindOpenWindow(*parent) : nullptr;
    if (parent != nullptr && owner == nullptr)
        return MModalValue::Cancel;

    const ForcedCursorPause pause;
    return dialog.ShowModal(owner);
}

MControl* FindOpenWindow(const MControl& control)
{
    MControl* window = &control.GetWindow();
    while (window != nullptr && !window->IsVisible())
        window = window->GetTopLevel().GetOwner();
    return window;
}
