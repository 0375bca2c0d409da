#include "hosts/MHostEditor.h"

#include "core/MGuard.h"
#include "editors/plugin/MEditor.h"
#include "gui/window/MWindows.h"
#include "gui/window/NativeWindows.h"
#include "platform/vst2/AEffEditor.h"
#include "plugin/MAudioPlugin.h"

namespace {

// VST 3 has taken the numbers over.
constexpr std::pair<Vst2::VstVirtualKey, MKey> virtualKeys[] = {
    { Vst2::VKEY_BACK, MKey::Backspace },
    { Vst2::VKEY_TAB, MKey::Tab },
    { Vst2::VKEY_RETURN, MKey::Enter },
    { Vst2::VKEY_ENTER, MKey::Enter },
    { Vst2::VKEY_ESCAPE, MKey::Escape },
    { Vst2::VKEY_NEXT, MKey::PageDown },
    { Vst2::VKEY_PAGEDOWN, MKey::PageDown },
    { Vst2::VKEY_PAGEUP, MKey::PageUp },
    { Vst2::VKEY_END, MKey::End },
    { Vst2::VKEY_HOME, MKey::Home },
    { Vst2::VKEY_LEFT, MKey::Left },
    { Vst2::VKEY_UP, MKey::Up },
    { Vst2::VKEY_RIGHT, MKey::Right },
    { Vst2::VKEY_DOWN, MKey::Down },
    { Vst2::VKEY_PRINT, MKey::Print },
    { Vst2::VKEY_INSERT, MKey::Insert },
    { Vst2::VKEY_DELETE, MKey::Delete },
    { Vst2::VKEY_HELP, MKey::Help },
};

bool IsDigit(char16_t character)
{
    return character >= u'0' && character <= u'9';
}

char16_t ToUpper(char16_t character)
{
    return character >= u'a' && character <= u'z' ? character - u'a' + u'A' : character;
}

// Hosts pass the character of the key alone. This is what an English keyboard makes of it.
char16_t Shifted(char16_t character)
{
    return IsDigit(character) ? u")!@#$%^&*("[character - u'0'] : ToUpper(character);
}

MKey FindKey(char16_t character, int virtualKey)
{
    if (const char16_t upper = ToUpper(character); upper != 0)
        return IsDigit(upper) || (upper >= u'A' && upper <= u'Z') ? MKey(upper) : MKey::None;
    for (const auto& [number, key] : virtualKeys)
        if (number == virtualKey)
            return key;
    return MKey::None;
}

} // namespace

MEditorWindow* MHostEditor::GetWindow() const
{
    return MEditor::FindWindowOf(plugin);
}

bool MHostEditor::Create()
{
    if (plugin.editor.IsAvailable())
        MGuard("MAudioPlugin::CreateEditor", [&] { plugin.editor.Create(); });
    return GetWindow() != nullptr;
}

MSize MHostEditor::GetSize() const
{
    const MEditorWindow* window = GetWindow();
    return window != nullptr ? window->GetSize() : plugin.editor.defaultSize;
}

MSize MHostEditor::LimitSize(MSize wanted) const
{
    const MEditorWindow* window = GetWindow();
    return window != nullptr ? window->GetTopLevel().LimitSize(wanted) : wanted;
}

void MHostEditor::SetSize(MSize size)
{
    if (MEditorWindow* window = GetWindow())
        window->TakeSize(size);
}

bool MHostEditor::ResizeHostFrames(MSize size)
{
    const MEditorWindow* window = GetWindow();
    if (window != nullptr)
        NativeWindows::ResizeHostFrames(window->GetTopLevel().GetSystemWindow()->GetSystemHandle(), size);
    return window != nullptr;
}

bool MHostEditor::Open(void* hostWindow)
{
    if (hostWindow == nullptr || !Create())
        return false;
    const bool isOpen = MGuard("MHostEditor::Open", false, [&] { return GetWindow()->Open(hostWindow), true; });
    if (!isOpen)
        Close();
    return isOpen;
}

void MHostEditor::Close()
{
    if (MEditorWindow* window = GetWindow())
        MGuard("MHostEditor::Close", [&] { window->Detach(); });
}

void MHostEditor::Idle()
{
    MEditorWindow* window = GetWindow();
    if (window == nullptr || !plugin.editor.IsOpen())
        return;
    MGuard("MHostEditor::Idle", [&] { window->ProcessUpdate(); });
    // Hosts also idle from inside the calls that our handlers make, when nothing posted may run yet.
    if (MWindowSystem& system = MWindows::Get().GetSystem(); !system.IsInsideMessage())
        system.ProcessPosted();
}

bool MHostEditor::ProcessKey(KeyMove move, char16_t character, int virtualKey)
{
    const MControlRef window = plugin.editor.IsOpen() ? GetWindow() : nullptr;
    if (window.GetId() == 0)
        return false;
    MWindowSystem& system = MWindows::Get().GetSystem();
    if (character == 0 && virtualKey == Vst2::VKEY_SPACE)
        character = u' ';
    if (system.GetInputState().shift)
        character = Shifted(character);

    bool isUsed = false;
    if (move == KeyMove::Down && character != 0)
        isUsed = system.OnKey(window, MSystemEvent::Character, MKey::None, character);
    if (const MKey key = FindKey(character, virtualKey); key != MKey::None && window)
        isUsed |= system.OnKey(window, move == KeyMove::Down ? MSystemEvent::KeyDown : MSystemEvent::KeyUp, key);
    return isUsed;
}
