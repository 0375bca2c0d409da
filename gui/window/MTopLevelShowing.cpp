#include "gui/window/MTopLevel.h"

#include "core/MGuard.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"

// Showing, hiding and activating run handlers, which may destroy the window: hence "alive" after each of them.

namespace {

// Visits the owned windows, oldest first, except those that a visit adds. It allocates nothing and goes on after a
// visit that fails, so no window stays behind when its owner closes.
template <typename Visit>
void CloseEach(MControlRef owner, const std::vector<MControl*>& owned, Visit visit)
{
    MControlRef::Id newest = 0;
    for (const MControlRef each : owned)
        newest = std::max(newest, each.GetId());
    for (MControlRef::Id visited = 0; owner && visited < newest;) {
        MControlRef::Id next = newest;
        for (const MControlRef each : owned)
            if (each.GetId() > visited)
                next = std::min(next, each.GetId());
        visited = next;
        if (const MControl* window = MControlRef::FromId(next).Get())
            MGuard("MTopLevel::CloseOwnedWindows", [&] { visit(window->GetTopLevel()); });
    }
}

} // namespace

void MTopLevel::Show()
{
    if (systemWindow == nullptr)
        Create({ .owner = owner, .title = window.caption, .position = window.position });
    UpdateParentWindow();
    const MControlRef alive = &window;
    window.visible = true;
    MLiveRound::Begin();
    ApplyRules(window);
    if (!alive)
        return;
    Redraw();
    open = true;
    focus.SetInitial();
    if (!alive)
        return;
    systemWindow->SetAcceptsFiles(window.options.acceptFiles);
    const std::vector<MControlRef> owned = GetOwnedWindows();
    systemWindow->Show();
    for (const MControlRef& each : owned)
        if (each && each->GetTopLevel().open)
            each->Show();
}

void MTopLevel::ShowDialog(MControl* newOwner, Mode newMode)
{
    const MControlRef alive = &window;
    SetOwner(newOwner);
    mode = newMode;
    opener = MWindows::Get().GetSystem().clicks.OnOpening(window);
    modalResult = MModalValue::None;
    modalEnded = false;

    // Activation goes back and forth while a window appears, which must not close it.
    const bool closesOnDeactivate = std::exchange(options.closeOnDeactivate, false);
    try {
        Show();
    } catch (...) {
        if (alive) {
            mode = Mode::Plain;
            open = false;
            options.closeOnDeactivate = closesOnDeactivate;
        }
        throw;
    }
    if (alive)
        Activate();
    if (alive)
        options.closeOnDeactivate = closesOnDeactivate;
}

MModalValue MTopLevel::ShowModal(MControl* newOwner)
{
    const MControlRef alive = &window;
    {
        MWindowSystem& system = MWindows::Get().GetSystem();
        const MWindowSystem::ModalScope scope(system, alive);
        ShowDialog(newOwner, Mode::Modal);
        system.RunModal(alive);
    }
    if (!alive)
        return MModalValue::Cancel;

    const MModalValue result = modalResult;
    open = false;
    if (window.visible)
        HideWindowTree();
    if (alive && hidWhileActive && owner != nullptr)
        owner->Activate();
    return result;
}

void MTopLevel::ShowModeless(MControl* newOwner)
{
    ShowDialog(newOwner, Mode::Modeless);
}

void MTopLevel::EndModal(MModalValue result)
{
    if (!IsModalLoopRunning())
        return;
    modalResult = result;
    modalEnded = true;
    MWindows::Get().GetSystem().RequestForceExecuteEvents(); // wakes the modal loop, so that it ends
}

void MTopLevel::Close(MModalValue result)
{
    const MControlRef alive = &window;
    CloseOwnedWindows();
    if (!alive)
        return;
    if (mode == Mode::Modal)
        return EndModal(result);
    if (mode == Mode::Modeless)
        modalResult = result;
    if (!std::exchange(open, false) || !window.visible)
        return;
    HideWindowTree();
    if (alive && hidWhileActive && owner != nullptr)
        owner->Activate();
    if (alive)
        window.onClose.Send({ .sender = &window });
}

// The click that closes a window goes on to what it hit, except to the button that would open the window again. One
// that closes a menu or a prompt does nothing else.
void MTopLevel::CloseOnDeactivation(const MControl* gainer)
{
    if (!IsPopup() || OwnsShownDialog())
        return;
    // The popups below have stayed open only for the sake of this one.
    MTopLevel* last = this;
    bool keepsClick = options.keepsClosingClick;
    while (last->owner != nullptr && last->owner != gainer) {
        MTopLevel& below = last->owner->GetTopLevel();
        if (!below.IsPopup() || below.OwnsShownDialog(&last->window))
            break;
        below.systemWindow->Hide(); // first, or a window manager would give it the focus of the one above
        keepsClick |= below.options.keepsClosingClick;
        last = &below;
    }

    const MControlRef alive = &last->window;
    const MControlRef toSpare = last->opener;
    last->Close();
    if (alive && last->window.visible)
        last->HideWindowTree(); // a modal window, which would block the click until its loop ends
    if (!keepsClick)
        MWindows::Get().GetSystem().clicks.LetThrough(toSpare);
}

void MTopLevel::CloseOwnedWindows()
{
    CloseEach(&window, ownedWindows, [](MTopLevel& owned) { owned.Close(); });
}

void MTopLevel::QueryAndCloseWindow()
{
    const MControlRef alive = &window;
    if (window.QueryClose() && alive)
        Close();
}

void MTopLevel::HideWindowTree()
{
    if (systemWindow == nullptr)
        return;
    const MControlRef alive = &window;
    EndModal(MModalValue::Cancel);
    if (std::exchange(mode, Mode::Plain) == Mode::Modal)
        open = false;
    if (window.visible && ShouldWriteStateFile())
        WriteStateFile();

    CloseEach(&window, ownedWindows, [](MTopLevel& owned) {
        // Popups don't come back with their owner.
        if (owned.mode == Mode::Modeless && owned.options.closeOnDeactivate)
            owned.Close(MModalValue::Cancel);
        else if (owned.open)
            owned.HideWindowTree();
    });
    if (alive)
        MGuard("MTopLevel::HideWindowTree", [&] { mouse.Leave(); });
    if (!alive)
        return;
    if (systemWindow->IsVisible())
        MWindows::Get().GetSystem().clicks.OnClosing();
    window.visible = false;
    hidWhileActive = active;
    systemWindow->Hide();
    if (alive)
        window.NotifyHidden();
}

bool MTopLevel::IsVisible() const
{
    return systemWindow != nullptr && systemWindow->IsVisible();
}

void MTopLevel::Activate()
{
    const MControl* dialog = GetActiveDialog();
    const MTopLevel& target = dialog != nullptr ? dialog->GetTopLevel() : *this;
    if (target.IsVisible())
        target.systemWindow->Activate();
}

void MTopLevel::OnActivation(bool activated, MControl* other)
{
    const MControlRef alive = &window;
    const MControlRef gainer = other;
    active = activated;
    if (activated)
        mouse.RefreshCursor();
    else if (mouse.GetCaptured() != nullptr || GetActiveDialog() != nullptr)
        mouse.Leave(); // it will hear no more of the mouse, not even a release
    if (alive)
        window.ProcessSystemEvent({ .type = MSystemEvent::Activation, .activated = activated, .other = gainer.Get() });
}

MControl* MTopLevel::FindActiveWindow() const
{
    for (const MControl* owned : ownedWindows)
        if (MControl* found = owned->GetTopLevel().FindActiveWindow())
            return found;
    return active ? &window : nullptr;
}

MControl* MTopLevel::GetActiveDialog() const
{
    // Plain windows are blocked along with their owner.
    const MTopLevel* top = this;
    while (!top->IsDialog() && top->owner != nullptr)
        top = &top->owner->GetTopLevel();
    MControl* dialog = top->FindModalDialog();

    // Modal loops end from the inside out, so the latest modal window blocks all earlier ones, whoever owns it.
    MControl* innermost = MWindows::Get().GetSystem().GetInnermostModal();
    if ((dialog == nullptr && top->mode != Mode::Modal) || innermost == nullptr
        || !innermost->GetTopLevel().IsModalLoopRunning())
        return dialog;
    return innermost != &top->window ? innermost : nullptr;
}

MControl* MTopLevel::FindModalDialog() const
{
    for (MControl* owned : ownedWindows) {
        const MTopLevel& inner = owned->GetTopLevel();
        if (MControl* deeper = inner.FindModalDialog())
            return deeper;
        if (inner.mode == Mode::Modal && inner.open)
            return owned;
    }
    return nullptr;
}

bool MTopLevel::OwnsShownDialog(const MControl* except) const
{
    return std::ranges::any_of(ownedWindows, [=](const MControl* owned) {
        const MTopLevel& inner = owned->GetTopLevel();
        return owned != except && ((inner.IsDialog() && inner.open) || inner.OwnsShownDialog());
    });
}

bool MTopLevel::IsMouseHeld() const
{
    return mouse.IsInGesture()
        || std::ranges::any_of(ownedWindows, [](const MControl* owned) { return owned->GetTopLevel().IsMouseHeld(); });
}
