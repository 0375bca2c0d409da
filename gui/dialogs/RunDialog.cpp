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
    MControl* owner = parent != nullptr ? &parent->GetWindow() : nullptr;
    while (owner != nullptr && !owner->IsVisible())
        owner = owner->GetTopLevel().GetOwner();
    if (parent != nullptr && owner == nullptr)
        return MModalValue::Cancel;

    const ForcedCursorPause pause;
    dialog.GetTopLevel().options.closeOnDeactivate = false;
    return dialog.ShowModal(owner);
}
