/*
 * Applies one change to a whole group of controls in the order of the span; each pointer is
 * dereferenced, so null entries aren't allowed.
 */
#include "gui/window/ControlGroups.h"

#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"

void SetControlsEnabled(std::span<MControl* const> controls, bool enabled)
{
    for (MControl* control : controls)
        control->SetEnabled(enabled);
}

void ActualiseControls(std::span<MControl* const> controls)
{
    for (MControl* control : controls)
        control->Actualise();
}

void ShowOnly(std::span<MControl* const> siblings, const MControl* chosen)
{
    if (siblings.empty())
        return;
    MControl& parent = *siblings.front()->GetParent();
    {
        // The pause ends with this block, so the Repaint below runs after it is lifted.
        const MTopLevel::Pause pause(parent.GetTopLevel());
        for (MControl* sibling : siblings)
            sibling->SetVisible(sibling == chosen);
    }
    parent.Repaint();
    for (MControl* sibling : siblings)
        if (sibling != chosen)
            parent.GetTopLevel().focus.MoveOutOf(*sibling);
}
