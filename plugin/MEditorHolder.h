#pragma once

#include "core/MShared.h"
#include "plugin/MAutomationUpdateRequestThread.h"
#include "plugin/MPluginEditor.h"

#include <functional>
#include <memory>

class MAudioPlugin;

// A plugin's editor, while it has one. Only the window thread touches the editor, so no lock guards it, and a slow
// window holds nothing up. Other threads may call IsOpen, GetLastSize, Repaint and RequestUpdate.
class MEditorHolder {
public:
    explicit MEditorHolder(MAudioPlugin& plugin);
    ~MEditorHolder() { Destroy(); }

    // What builds the editor stands above the GUI folders. A plugin without it has no editor.
    std::function<std::unique_ptr<MPluginEditor>()> factory;
    MSize defaultSize;
    bool IsAvailable() const { return factory != nullptr; }

    // Builds the editor unless it is there. Raises when that fails.
    MPluginEditor& Create();
    void Destroy();
    MPluginEditor* Get() const { return editor.get(); }

    // Whether the host shows it.
    void SetOpen(bool open) { isOpen = open; }
    bool IsOpen() const { return isOpen; }

    // For threads that can't ask the window. Empty until there has been one.
    MSize GetLastSize() const { return { lastWidth, lastHeight }; }
    void SetLastSize(MSize size)
    {
        lastWidth = size.width;
        lastHeight = size.height;
    }

    // Settings have changed as a whole. Never waits.
    void Repaint() { needsRepaint = true; }
    // For the audio thread, which may not post events: onUpdate is sent on the window thread soon.
    void RequestUpdate() { needsUpdate = true; }
    MEvent<MOnNotifyParams> onUpdate;
    // False when the host refuses.
    bool RequestSize(MSize size);

    // Whether the editor shows old values, for any thread; and what makes it show the present ones.
    bool IsOutOfDate() const;
    void Update();

private:
    MAudioPlugin& plugin;
    std::unique_ptr<MPluginEditor> editor;
    MShared<bool> isOpen;
    MShared<int> lastWidth, lastHeight;
    std::atomic<bool> needsRepaint = false;
    std::atomic<bool> needsUpdate = false;
    MAutomationUpdateRequestThread updateThread{ *this }; // runs while there is an editor
};
