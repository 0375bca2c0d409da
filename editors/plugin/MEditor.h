#pragma once

#include "editors/plugin/MEditorWindow.h"
#include "editors/plugin/MWindowsUser.h"
#include "plugin/MPluginEditor.h"

#include <functional>

class MAudioPlugin;

// A plugin's editor: its window, and the GUI for as long as that needs it.
class MEditor final : public MPluginEditor {
public:
    // Raises when there can be none.
    explicit MEditor(const std::function<std::unique_ptr<MEditorWindow>()>& createWindow);

    // Null while the plugin has no editor, and on every thread but the one that has the windows.
    static MEditorWindow* FindWindowOf(const MAudioPlugin& plugin);
    // For those other threads.
    static void DetachSoon(const MAudioPlugin& plugin);

    // The way for a plugin to end. Hosts may remove it on any thread, and while one of its dialogs waits further up the
    // stack. Then it stays, and the library with it, until the GUI thread has returned from all handlers.
    static void Dispose(std::unique_ptr<MAudioPlugin> plugin);

    void Actualise() override { window->Actualise(); }
    void Repaint() override { window->Repaint(); }
    void Resize(MSize size) override { window->TakeSize(size); }

private:
    MWindowsUser windowsUser; // outlives the window
    std::unique_ptr<MEditorWindow> window;
};
