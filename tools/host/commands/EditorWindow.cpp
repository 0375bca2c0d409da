/*
 * Holds a plugin's editor and the desktop window around it, and keeps their sizes in step. The
 * editor is created once and outlives each window: Open makes a new window and attaches the
 * editor, and Close detaches the editor before the window goes. Both do nothing when there is
 * nothing to do.
 */
#include "tools/host/commands/EditorWindow.h"

#include "tools/host/Machine.h"

#include <stdexcept>

namespace host {

EditorWindow::EditorWindow(Plugin& plugin)
    : editor(plugin.CreateEditor())
{
    if (!editor)
        throw std::runtime_error("The " + std::string(Name(plugin.GetFormat())) + " plugin has no editor.");
    // The answer tells the editor whether the host went along. The callback keeps a pointer to
    // this object, which therefore must not move.
    editor->resizeWindow = [this](Size size) {
        if (window && resizes)
            window->SetSize(size);
        return IsOpen() && resizes;
    };
}

desktop::Window& EditorWindow::GetWindow()
{
    if (!window)
        throw std::runtime_error("The editor is closed.");
    return *window;
}

void EditorWindow::Open()
{
    if (window)
        return;
    window.emplace(editor->GetSize(), frame, scaling);
    window->onKey = [this](int code) { keysForHost.push_back(code); };
    if (!editor->Open(window->Handle()))
        throw std::runtime_error("The plugin refuses to open its editor.");
    if (hooksKeys)
        window->HookChild();
    // Asked again, since the editor may have changed its size while opening. With a factor of 1.5,
    // 400 x 300 becomes 600 x 450.
    const auto [width, height] = editor->GetSize();
    const Size scaled{ static_cast<int>(width * factor), static_cast<int>(height * factor) };
    if (factor != 1)
        editor->Resize(scaled);
    window->SetSize(scaled);
}

void EditorWindow::Close()
{
    if (window)
        editor->Close();
    if (window && hooksKeys)
        window->UnhookChild();
    window.reset();
}

void EditorWindow::Resize(Size size)
{
    const Size before = GetWindow().GetSize();
    // The editor may settle on another size than the one asked for, and the window follows it.
    if (const std::optional<Size> taken = editor->Resize(size)) {
        window->SetSize(*taken);
        return;
    }
    constexpr int inside = 2;
    desktop::MoveMouse(ToScreen({ before.width - inside, before.height - inside }));
    desktop::MoveButton(desktop::Button::left, desktop::Move::down);
    machine::ServeWindows(); // the mouse has to be held before it leaves the window
    desktop::MoveMouse(ToScreen({ size.width - inside, size.height - inside }));
    desktop::MoveButton(desktop::Button::left, desktop::Move::up);
}

bool EditorWindow::TakeKey(int code)
{
    const bool isTaken = IsOpen() && hasShortcuts;
    if (isTaken && !editor->TakeKey(Key(code)))
        keysForHost.push_back(code);
    return isTaken;
}

Picture EditorWindow::TakePicture()
{
    return desktop::ReadScreen(ToScreen({}), GetWindow().GetSize());
}

} // namespace host
