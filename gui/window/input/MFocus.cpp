/*
 * Keeps one focused control per window and tells the loser and the gainer about each change, which
 * goes through Change except in Forget. The tab order is listed afresh from the tree for each
 * search, so nothing has to be updated when controls come and go. Event handlers may move the
 * focus again or destroy controls, so the state is set before they are called.
 */
#include "gui/window/input/MFocus.h"

#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"

namespace {

void ListTree(MControl& control, std::vector<MControl*>& list)
{
    list.push_back(&control);
    for (MControl* child : control.GetSubcontrols())
        ListTree(*child, list);
}

// The children of a collapsed control can't be seen, and so must not be operated.
bool IsTabStop(const MControl* control)
{
    for (const MControl* above = control->GetParent(); above != nullptr; above = above->GetParent())
        if (above->IsCollapsed())
            return false;
    return control->CanTakeFocus();
}

} // namespace

void MFocus::Set(MControl& control)
{
    if (control.CanTakeFocus())
        Change(&control);
}

void MFocus::Change(MControl* control)
{
    if (focused == control)
        return;
    // Handling FocusLost may destroy the new control or pass the focus on. The reference notices
    // the first and IsFocusedControl the second, so FocusGained reaches only a control that still
    // has the focus.
    const MControlRef gainer = control;
    if (MControl* loser = std::exchange(focused, control))
        loser->ProcessSystemEvent({ .type = MSystemEvent::FocusLost });
    if (gainer && gainer->IsFocusedControl())
        gainer->ProcessSystemEvent({ .type = MSystemEvent::FocusGained });
}

void MFocus::SetInitial()
{
    if (window.GetTopLevel().IsEmbedded())
        return Change(nullptr);
    if (focused != nullptr && focused->IsShown())
        return;
    // In a modeless window too, Space and Home are meant for the host, and must not change whatever comes first.
    if (window.GetTopLevel().IsDialog() && !window.GetTopLevel().IsModalLoopRunning()
        && window.GetControlType() != MControlType::Menu)
        return Change(nullptr);
    std::vector<MControl*> ring;
    ListTree(window, ring);
    const auto first
        = std::ranges::find_if(ring, [](const MControl* each) { return IsTabStop(each) && each->IsShown(); });
    Change(first != ring.end() ? *first : nullptr);
}

MControl& MFocus::FindTabStop(MControl& from, Direction direction) const
{
    std::vector<MControl*> ring;
    ListTree(window, ring);
    if (direction == Direction::Previous)
        std::ranges::reverse(ring);
    // Puts `from` last, so that it is found only when there is no other stop: with A B C D and
    // `from` B the ring becomes C D A B, and for Previous A D C B. `from` has to be in this
    // window's tree, or the position after it doesn't exist.
    std::rotate(ring.begin(), std::ranges::find(ring, &from) + 1, ring.end());
    const auto found = std::ranges::find_if(ring, IsTabStop);
    return found != ring.end() ? **found : from;
}

void MFocus::MoveOutOf(MControl& control)
{
    if (!control.HasFocus())
        return;
    MControl& next = FindTabStop(control, Direction::Next);
    // The search starts with the control's own descendants. A stop found there would leave the
    // focus inside, so the window then has none.
    Change(control.Contains(&next) || window.GetTopLevel().IsEmbedded() ? nullptr : &next);
}

void MFocus::Forget(const MControl& control)
{
    // No FocusLost is sent here, unlike in Change.
    if (control.HasFocus())
        focused = nullptr;
}
