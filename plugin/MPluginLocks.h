#pragma once

#include "core/threads/MLock.h"
#include "core/threads/MLocker.h"

// The two locks of a plugin, in the order in which they are taken.
struct MPluginLocks {
    MLock processing; // held while processing is prepared anew; the audio thread outputs silence instead of waiting
    MLock effect; // shared with the effect: a block is processed, or settings are read or written. Held briefly.
};

// Holds both locks for a scope, which keeps the audio thread out.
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
