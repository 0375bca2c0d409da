#pragma once

#include "core/MShared.h"
#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "plugin/MPluginEditor.h"

#include <functional>
#include <memory>

class MAudioPlugin;

// A plugin's editor, while it has one. Only the GUI thread touches the editor, so no lock guards it, and a slow
// window holds nothing up. Other threads may call IsOpen, GetLastSize and RequestUpdate.
class MEditorHolder {
public:
    explicit MEditorHolder(MAudioPlugin& plugin);
    ~MEditorHolder() { Destroy(); }

    // Builds the editor; it is set by a folder above the GUI. A plugin without a factory has no editor.
    std::function<std::unique_ptr<MPluginEditor>()> factory;
    MSize defaultSize;
    bool IsAvailable() const { return factory != nullptr; }

    // Builds the editor unless it is there. Raises when that fails.
    MPluginEditor& Create();
    void Destroy();
    MPluginEditor* Get() const { return editor.get(); }

    // Whether the host is showing the editor.
    void SetOpen(bool open) { isOpen = open; }
    bool IsOpen() const { return isOpen; }

    // The editor's last known size, for threads that can't ask the window. Empty until there has been an editor.
    MSize GetLastSize() const { return { lastWidth, lastHeight }; }
    void SetLastSize(MSize size)
    {
        lastWidth = size.width;
        lastHeight = size.height;
    }

    // For the audio thread, which may not post events: onUpdate is sent on the GUI thread soon.
    void RequestUpdate() { needsUpdate = true; }
    MEvent<MOnNotifyParams> onUpdate;
    // Asks the host to resize the editor; false when it refuses.
    bool RequestSize(MSize size);

    // Brings the editor up to date. The editor calls it on its timer while it is open, and so on the GUI thread.
    void Update();

private:
    MAudioPlugin& plugin;
    std::unique_ptr<MPluginEditor> editor;
    MShared<bool> isOpen;
    MShared<int> lastWidth, lastHeight;
    std::atomic<bool> needsUpdate = false;
};
