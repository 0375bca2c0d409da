#pragma once

#include "tools/host/plugin/Plugin.h"
#include "tools/host/screen/Desktop.h"

namespace host {

// A plugin's editor on the screen, opened and closed in the order of calls that audio hosts keep.
class EditorWindow {
public:
    explicit EditorWindow(Plugin& plugin);

    void Open();
    void Close();
    bool IsOpen() const { return window.has_value(); }
    void Idle() { editor->Idle(); }

    // Resizes through the host's frame where the format allows that, else by dragging the editor's own corner once
    // messages are pumped.
    void Resize(Size size);
    Size GetSize() { return editor->GetSize(); }

    static Point ToScreen(Point inEditor) { return desktop::Window::Corner() + inEditor; }
    Picture TakePicture();

    // Releases the editor without closing it, as hosts do that remove a plugin with its editor open. No other call may
    // follow.
    void ReleaseEditor() { editor.reset(); }
    desktop::Window& GetWindow();

    // These two options take effect with the next Open.
    desktop::Window::Frame frame = desktop::Window::Frame::none;
    bool hooksKeys = false; // see desktop::Window::HookChild
    std::vector<int> keysForHost; // the key presses that have reached the host's window

private:
    std::optional<desktop::Window> window;
    std::unique_ptr<Editor> editor;
};

} // namespace host
