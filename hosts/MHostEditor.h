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

    // False when there can be no editor.
    bool Create();
    // On any thread. Without an editor, the one that it would have at least.
    MSize GetSize() const;
    MSize LimitSize(MSize wanted) const;
    void SetSize(MSize size);
    // For hosts that don't do it themselves.
    bool ResizeHostFrames(MSize size);

    bool Open(void* hostWindow);
    void Close();
    void Idle();

    // A key that the host passes on, with one of the formats' virtual keys when it has no character. False when the
    // editor has no use for it, and the host may have.
    bool ProcessKey(KeyMove move, char16_t character, int virtualKey);

private:
    class Access;

    MAudioPlugin& plugin;
};
