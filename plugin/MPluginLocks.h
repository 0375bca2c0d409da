#pragma once

#include "core/threads/MLock.h"
#include "core/threads/MLocker.h"

// The two locks of a plugin, in the order in which they are taken.
struct MPluginLocks {
    MLock processing; // held while processing is prepared anew: the audio thread doesn't wait for it, it is silent
    MLock effect; // shared with the effect: a block is processed, or settings are read or written. Held briefly.
};

// Stops sound and effect for a scope.
class MPluginLocker {
public:
    explicit MPluginLocker(MPluginLocks& locks)
        : processing(locks.processing)
        , effect(locks.effect)
    {
    }

private:
    MLocker processing;
    MLocker effect;
};
