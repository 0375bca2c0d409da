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

    // A key press that no window has got yet. With hasShortcuts, it is offered to the editor, and else is the host's.
    bool TakeKey(int code);

    // These options take effect with the next Open.
    desktop::Window::Frame frame = desktop::Window::Frame::none;
    desktop::Window::Scaling scaling = desktop::Window::Scaling::host;
    bool hooksKeys = false; // see desktop::Window::HookChild
    bool hasShortcuts = false; // and looks them up before any window gets a key
    bool resizes = true; // off: leaves its frame as it is when the editor wants another size
    double factor = 1; // the editor is given this many times the size that it asks for
    std::vector<int> keysForHost; // the key presses that have reached the host's window

private:
    std::optional<desktop::Window> window;
    std::unique_ptr<Editor> editor;
};

} // namespace host
