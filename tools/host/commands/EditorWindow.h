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

    // By the host's frame where the format has that, else by the editor's own corner, once windows are served.
    void Resize(Size size);
    Size GetSize() { return editor->GetSize(); }

    static Point ToScreen(Point inEditor) { return desktop::Window::Corner() + inEditor; }
    Picture TakePicture();

    // Without closing it, as hosts do that remove a plugin with its editor open. Nothing else may follow.
    void ReleaseEditor() { editor.reset(); }
    desktop::Window& GetWindow();

    // Both count from the next Open.
    desktop::Window::Frame frame = desktop::Window::Frame::none;
    bool hooksKeys = false; // see desktop::Window::HookChild
    std::vector<int> keysForHost; // the presses that have reached it

private:
    std::optional<desktop::Window> window;
    std::unique_ptr<Editor> editor;
};

} // namespace host
