#pragma once

#include "core/threads/MLock.h"
#include "core/threads/MLocker.h"

// The three locks of a plugin, in the order in which they are taken.
struct MPluginLocks {
    MLock processing; // held while settings change as a whole: the audio thread doesn't wait for it, it is silent
    MLock editor; // whoever uses the editor object
    MLock effect; // shared with the effect: a block is processed, or settings are read or written. Held briefly.
};

// Stops sound, editor and effect for a scope.
class MPluginLocker {
public:
    explicit MPluginLocker(MPluginLocks& locks)
        : processing(locks.processing)
        , editor(locks.editor)
        , effect(locks.effect)
    {
    }

private:
    MLocker processing;
    MLocker editor;
    MLocker effect;
};
