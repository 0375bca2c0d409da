#pragma once

#include "values/geometry/MSize.h"

class MAudioPlugin;

// The plugin's editor as hosts of both formats use it. It is built when it is first needed, and stays when it is
// closed. Nothing here raises. The host may remove the plugin, and this object with it, during the calls that run
// handlers.
class MHostEditor {
public:
    enum class KeyMove { Down, Up };

    explicit MHostEditor(MAudioPlugin& plugin)
        : plugin(plugin)
    {
    }

    // Builds the editor unless it exists. False when that isn't possible. While another thread has the windows, it is
    // built later.
    bool Create();
    // The editor's size, or the one that it will have, for any thread.
    MSize GetSize() const;
    MSize LimitSize(MSize wanted) const;
    void SetSize(MSize size);
    // Resizes the host's windows around the editor, for hosts that don't do it themselves.
    bool ResizeHostFrames(MSize size);

    bool Open(void* hostWindow);
    void Close();
    void Idle();

    // A key that the host passes on, with one of the formats' virtual keys when it has no character. Returns false when
    // the editor didn't use it, so that the host may.
    bool ProcessKey(KeyMove move, char16_t character, int virtualKey);

private:
    class Access;

    MAudioPlugin& plugin;
};
