#include "gui/window/MWindowSystem.h"

#include "core/MGuard.h"
#include "gui/raster/MBitmap.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

namespace {

constexpr const char* anyMessage = "MWindowProc (messages)";

const char* NameKeyMessage(MSystemEvent::Type type)
{
    return type == MSystemEvent::KeyDown ? "Processing keyboard event MSystemEvent::KeyDown"
        : type == MSystemEvent::KeyUp    ? "Processing keyboard event MSystemEvent::KeyUp"
                                         : "Processing keyboard event MSystemEvent::Character";
}

} // namespace

template <typename Body>
bool MWindowSystem::HandleQueued(const char* name, MControlRef control, Body&& body, MErrorReporter::Cause cause)
{
    bool handled = false;
    if (control && IsServed(*control.Get())) {
        const Nesting nesting(*this);
        handled = errors.Guard(name, control, cause, [&] { return body(*control.Get()); });
    }
    EndMessage();
    return handled;
}

template <typename Body>
void MWindowSystem::HandleSent(MControlRef control, Body&& body)
{
    const Nesting nesting(*this);
    if (control)
        MGuard(anyMessage, [&] { body(control->GetTopLevel()); });
}

bool MWindowSystem::OnMouse(MControlRef window, const MSystemEvent& event)
{
    // The press has brought the host's window to the front, which may hide a dialog and takes its keys. What a long
    // operation asks is such a dialog, too. A popup is to close instead, and would count as new with each press.
    HandleSent(window, [&](MTopLevel& topLevel) {
        const MControl* dialog = event.IsPress() || event.IsDoubleClick() ? topLevel.GetActiveDialog() : nullptr;
        if (dialog != nullptr && !dialog->GetTopLevel().IsPopup())
            topLevel.Activate();
    });
    if (window && !clicks.Follow(*window.Get(), event))
        return true;
    return HandleQueued("WndProcMouse", window, [&](MControl&) {
        const bool handled = DeliverMouse(window, event);
        if (handled || !event.IsDoubleClick() || !window)
            return handled;
        // An unhandled double click is delivered again as a second press.
        window->GetTopLevel().mouse.CancelCapture();
        MSystemEvent press = event;
        press.type = MSystemEvent::Down(event.GetButton());
        return DeliverMouse(window, press);
    });
}

bool MWindowSystem::DeliverMouse(MControlRef window, MSystemEvent event)
{
    MTopLevel& topLevel = window->GetTopLevel();
    if (!LetsMouseIn(topLevel, event) || !window) {
        if (window)
            topLevel.mouse.Leave(); // or what was lit when the window became inactive would stay so
        if (window)
            topLevel.mouse.SetCursorAt(event.position);
        return false;
    }
    if (!clicks.ReachesControls(*window.Get(), event))
        return true;

    // The captured control's release went elsewhere: to a dialog that opened during the press, or to the host.
    if (const MControl* holder = topLevel.mouse.GetCaptured(); holder != nullptr && holder->pressed.IsAnyButtonDown()
        && event.type == MSystemEvent::MouseMove && !event.input.IsAnyButtonDown())
        topLevel.mouse.Leave();

    if (window)
        topLevel.mouse.UpdateHover(event.position);
    if (window && event.type == MSystemEvent::MouseWheel) {
        event.wheelDelta = topLevel.mouse.wheel.Add(event.wheelDelta) * MSystemEvent::wheelNotch;
        if (event.wheelDelta == 0)
            return true;
    }
    const bool handled = window && window->ProcessSystemEvent(event);
    // The handler may have taken long, or moved the window.
    if (window && event.IsRelease() && topLevel.IsVisible() && topLevel.IsActive())
        topLevel.mouse.UpdateHover(topLevel.GetCursorPosition());
    if (window)
        topLevel.mouse.RefreshCursor();
    return handled;
}

// Activates the window where the event asks for that.
bool MWindowSystem::LetsMouseIn(MTopLevel& topLevel, const MSystemEvent& event)
{
    if (!inputFlags.mouse || !topLevel.IsVisible() || topLevel.GetActiveDialog() != nullptr)
        return false;
    if (topLevel.IsActive() || topLevel.mouse.GetCaptured() != nullptr
        || topLevel.GetWindow().FindDeepestChildAt(event.position).options.mouseWhenInactive)
        return true;
    if (!event.IsPress() && !event.IsDoubleClick() && !topLevel.options.activateOnMouse)
        return false;
    topLevel.Activate();
    return true;
}

void MWindowSystem::OnMouseLeave(MControlRef window)
{
    HandleQueued(anyMessage, window, [&](MControl& control) {
        MMouse& mouse = control.GetTopLevel().mouse;
        // This message overtakes input. After a quick click the button is up while its release is still on the way.
        if (const MControl* holder = mouse.GetCaptured();
            holder == nullptr || !(holder->pressed.IsAnyButtonDown() || GetInputState().IsAnyButtonDown()))
            mouse.Leave();
        return true;
    });
}

bool MWindowSystem::OnKey(
    MControlRef window, MSystemEvent::Type type, MKey key, char16_t character, bool isRepeated, bool reachesHost)
{
    // Who got the press gets the release, whatever has the focus by now: the host may play a note until then.
    const auto press = heldKeys.find(key);
    const bool isOurs = press != heldKeys.end() && press->second;
    if (type == MSystemEvent::KeyUp)
        heldKeys.erase(key);
    const bool isUsed = HandleQueued(NameKeyMessage(type), window, [&](MControl& control) {
        if (type == MSystemEvent::KeyDown && !isRepeated)
            heldKeys.try_emplace(key, true);
        const bool used = DeliverKey(control, type, key, character, isRepeated);
        if (type == MSystemEvent::KeyDown && !used && reachesHost)
            heldKeys[key] = false;
        return used;
    });
    return type == MSystemEvent::KeyUp ? isOurs : isUsed;
}

bool MWindowSystem::IsHeldForHost(MKey key) const
{
    const auto press = heldKeys.find(key);
    return press != heldKeys.end() ? !press->second : IsHeld(key);
}

bool MWindowSystem::DeliverKey(MControl& window, MSystemEvent::Type type, MKey key, char16_t character, bool isRepeated)
{
    MTopLevel& topLevel = window.GetTopLevel();
    if (!inputFlags.keyboard || topLevel.GetActiveDialog() != nullptr)
        return false;
    if (type == MSystemEvent::KeyDown && AreKeysQuiet(isRepeated))
        return key != MKey::Space; // the host's even now; it would take the others for its shortcuts
    if (type == MSystemEvent::KeyDown)
        clicks.OnKeyDown();
    topLevel.mouse.RefreshCursor(); // modifiers may change it
    if (type == MSystemEvent::KeyDown && key == MKey::Escape && topLevel.mouse.TakeBackDrag())
        return true;
    return window.ProcessSystemEvent({ .type = type,
        .position = topLevel.GetCursorPosition(),
        .input = GetInputState(),
        .key = key,
        .character = character });
}

bool MWindowSystem::OnDropFiles(MControlRef window, const MStringList& paths)
{
    return HandleQueued(anyMessage, window, [&](MControl& control) {
        if (control.GetTopLevel().GetActiveDialog() != nullptr)
            return false;
        MControl* target = &control.FindDeepestChildAt(control.GetCursorPosition());
        while (target != nullptr && !target->options.acceptFiles)
            target = target->GetParent();
        return target != nullptr && target->OnDropFiles(paths);
    });
}

void MWindowSystem::OnCloseRequest(MControlRef window)
{
    HandleQueued(anyMessage, window, [](MControl& control) {
        control.GetTopLevel().Close();
        return true;
    });
}

void MWindowSystem::OnTimer(MControlRef control)
{
    // Another window may have got a key's release, and the next press may be the host's.
    std::erase_if(heldKeys, [&](const auto& press) { return !IsHeld(press.first); });
    const auto tick = [](MControl& target) {
        if (target.timerRunning) // stopping a timer doesn't take back its last message
            target.OnTimer();
        return true;
    };
    HandleQueued(anyMessage, control, tick, MErrorReporter::Cause::Timer);
}

void MWindowSystem::OnTick()
{
    MGuard(anyMessage, [] { MWindows::Get().ProcessInvalidators(); });
    EndMessage();
}

void MWindowSystem::OnWake()
{
    wakeRequested = false; // first: what is posted from here on asks again
    EndMessage();
}

void MWindowSystem::OnSize(MControlRef window, MSize size)
{
    HandleSent(window, [&](MTopLevel& topLevel) { topLevel.SetSizeClamped(size); });
}

void MWindowSystem::OnMaximizeRequest(MControlRef window)
{
    HandleSent(window, [](MTopLevel& topLevel) { topLevel.Maximize(); });
}

void MWindowSystem::OnMouseTaken(MControlRef window)
{
    HandleSent(window, [](MTopLevel& topLevel) { topLevel.mouse.Leave(); });
}

// Closes the window's menus and dialogs, which would otherwise stay on the screen, above everything.
void MWindowSystem::OnDestroyedByHost(MControlRef window)
{
    HandleSent(window, [&](MTopLevel& topLevel) {
        // Windows destroys the owned ones first.
        if (topLevel.GetOwner() != nullptr)
            return topLevel.Close();
        topLevel.CloseOwnedWindows();
        if (window)
            topLevel.HideWindowTree();
    });
}

void MWindowSystem::OnFocusGained(MControlRef window)
{
    HandleSent(window, [](MTopLevel& topLevel) {
        if (topLevel.GetActiveDialog() != nullptr)
            topLevel.Activate();
        else
            topLevel.OnActivation(true, nullptr);
    });
}

void MWindowSystem::OnFocusLost(MControlRef window, MControlRef gainer)
{
    HandleSent(window, [&](MTopLevel& topLevel) {
        // Some hosts' mixers take the keyboard whenever the mouse is over them, which would close every popup at once.
        if (topLevel.IsPopup() && !isRegainingFocus
            && (clicks.KeepsOpen(topLevel.GetWindow())
                || (!gainer && GetTitleUnderCursor().FindNoCase("mixer") >= 0))) {
            isRegainingFocus = true; // a window that takes it back meanwhile gets it, or that would never end
            topLevel.Activate();
            isRegainingFocus = false;
        } else {
            topLevel.OnActivation(false, gainer.Get());
        }
    });
}

const MBitmap* MWindowSystem::OnPaint(MControlRef window)
{
    const MBitmap* picture = nullptr;
    HandleSent(window, [&](MTopLevel& topLevel) {
        picture = &topLevel.renderer.Paint();
        topLevel.GetSystemWindow()->SetAcceptsFiles(window->options.acceptFiles);
    });
    return picture != nullptr && !picture->IsEmpty() ? picture : nullptr;
}
