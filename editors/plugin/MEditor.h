#pragma once

#include "editors/plugin/MEditorWindow.h"
#include "editors/plugin/MWindowsUser.h"
#include "plugin/MPluginEditor.h"

#include <functional>

class MAudioPlugin;

// A plugin's editor: it owns the window, and keeps the window system alive for it.
class MEditor final : public MPluginEditor {
public:
    // Raises when the window can't be made.
    explicit MEditor(const std::function<std::unique_ptr<MEditorWindow>()>& createWindow);

    // Null while the plugin has no editor, and on every thread but the one that has the windows.
    static MEditorWindow* FindWindowOf(const MAudioPlugin& plugin);
    // Has the editor detached on the GUI thread, for the threads that FindWindowOf refuses.
    static void DetachSoon(const MAudioPlugin& plugin);

    // Destroys a plugin safely. Hosts may remove it on any thread, and while one of its dialogs waits further up the
    // stack; then it stays alive, and the library loaded, until the GUI thread has returned from all handlers.
    static void Dispose(std::unique_ptr<MAudioPlugin> plugin);

    void Actualise() override { window->Actualise(); }
    void Resize(MSize size) override { window->TakeSize(size); }

private:
    MWindowsUser windowsUser; // outlives the window
    std::unique_ptr<MEditorWindow> window;
};
