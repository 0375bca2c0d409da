#include "hosts/MHostEditor.h"

#include "core/MGuard.h"
#include "core/text/Characters.h"
#include "editors/plugin/MEditor.h"
#include "gui/window/MWindows.h"
#include "gui/window/NativeWindows.h"
#include "platform/VstVirtualKey.h"
#include "plugin/MAudioPlugin.h"

namespace {

constexpr std::pair<VstVirtualKey, MKey> virtualKeys[] = {
    { VKEY_BACK, MKey::Backspace },
    { VKEY_TAB, MKey::Tab },
    { VKEY_RETURN, MKey::Enter },
    { VKEY_ENTER, MKey::Enter },
    { VKEY_ESCAPE, MKey::Escape },
    { VKEY_NEXT, MKey::PageDown },
    { VKEY_PAGEDOWN, MKey::PageDown },
    { VKEY_PAGEUP, MKey::PageUp },
    { VKEY_END, MKey::End },
    { VKEY_HOME, MKey::Home },
    { VKEY_LEFT, MKey::Left },
    { VKEY_UP, MKey::Up },
    { VKEY_RIGHT, MKey::Right },
    { VKEY_DOWN, MKey::Down },
    { VKEY_PRINT, MKey::Print },
    { VKEY_INSERT, MKey::Insert },
    { VKEY_DELETE, MKey::Delete },
    { VKEY_HELP, MKey::Help },
};

// Hosts pass a key's character without Shift applied. This applies it as an English keyboard would.
char16_t Shifted(char16_t character)
{
    return IsDigit(character) ? u")!@#$%^&*("[character - u'0'] : ToUpperASCII(character);
}

MKey FindKey(char16_t character, int virtualKey)
{
    if (character != 0 && virtualKey >= VKEY_NUMPAD0 && virtualKey <= VKEY_DIVIDE)
        return MKey(0x60 + virtualKey - VKEY_NUMPAD0);
    if (const char16_t upper = ToUpperASCII(character); upper != 0)
        return IsDigit(upper) || (upper >= u'A' && upper <= u'Z') ? MKey(upper) : MKey::None;
    for (const auto& [number, key] : virtualKeys)
        if (number == virtualKey)
            return key;
    return MKey::None;
}

} // namespace

using enum MGUITurn::Claim;

// The editor's window for the length of a call. False when there is none, or another thread has it.
class MHostEditor::Access {
public:
    Access(const MAudioPlugin& plugin, MGUITurn::Claim claim)
        : turn(claim)
        , window(turn ? MEditor::FindWindowOf(plugin) : nullptr)
        , pixels(window != nullptr ? window->GetTopLevel().GetSystemWindow()->GetSystemHandle() : nullptr)
    {
    }

    explicit operator bool() const { return window != nullptr; }
    MEditorWindow* Get() const { return window; }
    MEditorWindow* operator->() const { return window; }

private:
    const MGUITurn turn;
    MEditorWindow* const window;
    const NativeWindows::PixelsOf pixels;
};

bool MHostEditor::Create()
{
    const MGUITurn turn(IfFree);
    if (!turn)
        return !MEditorWindow::GetInitialSize().IsEmpty(); // other editors exist, so there can be this one
    if (plugin.editor.IsAvailable())
        MGuard("MAudioPlugin::CreateEditor", [&] { plugin.editor.Create(); });
    return MEditor::FindWindowOf(plugin) != nullptr;
}

MSize MHostEditor::GetSize() const
{
    for (const MSize known : { plugin.editor.GetLastSize(), MEditorWindow::GetInitialSize() })
        if (!known.IsEmpty())
            return known;
    return plugin.editor.defaultSize;
}

MSize MHostEditor::LimitSize(MSize wanted) const
{
    const Access window(plugin, IfFree);
    return window ? window->GetTopLevel().LimitSize(wanted) : GetSize();
}

void MHostEditor::SetSize(MSize size)
{
    if (const Access window{ plugin, IfFree })
        window->FollowHost(size);
}

bool MHostEditor::ResizeHostFrames(MSize size)
{
    const Access window(plugin, IfOwn);
    if (window)
        NativeWindows::ResizeHostFrames(window->GetTopLevel().GetSystemWindow()->GetSystemHandle(), size);
    return bool(window);
}

bool MHostEditor::Open(void* hostWindow)
{
    const NativeWindows::PixelsOf pixels(hostWindow);
    if (hostWindow == nullptr || !Create())
        return false;
    const Access window(plugin, IfFree);
    if (!window)
        return false;
    // `window` counts in the pixels that it was built in, which differ when another editor was open already.
    const NativeWindows::PixelsOf hostPixels(hostWindow);
    const bool isOpen = MGuard("MHostEditor::Open", false, [&] { return window->Open(hostWindow), true; });
    if (!isOpen)
        Close();
    return isOpen;
}

void MHostEditor::Close()
{
    MGuard("MHostEditor::Close", [&] {
        if (const Access window{ plugin, IfOwn })
            window->Detach();
        else if (plugin.editor.IsOpen())
            MEditor::DetachSoon(plugin);
    });
}

void MHostEditor::Idle()
{
    const Access window(plugin, IfOwn);
    if (!window || !plugin.editor.IsOpen())
        return;
    MGuard("MHostEditor::Idle", [&] { window->ProcessUpdate(); });
    // Hosts also idle from inside the calls that our handlers make, when nothing posted may run yet.
    if (MWindowSystem& system = MWindows::Get().GetSystem(); !system.IsInsideMessage())
        system.ProcessPosted();
}

bool MHostEditor::ProcessKey(KeyMove move, char16_t character, int virtualKey)
{
    const Access access(plugin, IfOwn);
    if (!access || !plugin.editor.IsOpen())
        return false;
    // Hosts offer the keys of all windows around the editor to the editor.
    MControl* const active = access->GetTopLevel().FindActiveWindow();
    const MControlRef window = active != nullptr ? active : access.Get();
    MWindowSystem& system = MWindows::Get().GetSystem();
    if (character == 0 && virtualKey == VKEY_SPACE)
        character = u' ';
    if (system.GetInputState().shift)
        character = Shifted(character);

    const MKey key = FindKey(character, virtualKey);
    bool isUsed = false;
    if (move == KeyMove::Down && character != 0)
        isUsed = system.OnKey(window, MSystemEvent::Character, key, character);
    if (key != MKey::None && window)
        isUsed |= system.OnKey(window, move == KeyMove::Down ? MSystemEvent::KeyDown : MSystemEvent::KeyUp, key);
    return isUsed;
}
