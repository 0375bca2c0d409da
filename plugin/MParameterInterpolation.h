#pragma once

#include "core/MList.h"

#include <atomic>
#include <vector>

class MAutomationAdapter;

// Ramps parameters that changed since the last block linearly to their new values, so that they don't jump. A block is
// cut into sub-blocks; every one of them is processed with the values that Process or Prepare left behind.
//
// A value that somebody sets during a ramp is never overwritten: it stays, and the next block ramps to it.
class MParameterInterpolation {
public:
    // Rebuilds the ramps after the set of adapters has changed.
    void Rebuild(const MList<MAutomationAdapter*>& adapters);
    // Makes the next block jump to the new values instead of ramping, as after a load. For any thread.
    void Reset() { reset = true; }

    // For a block that is too short to be cut: parameters take their new values at once.
    void Follow();
    // Starts the ramps for a block, at the parameters' old values. Returns whether any parameter moves.
    bool Prepare(int count);
    void Process(int count); // advances the ramps by `count` samples
    void Finish();

private:
    struct Ramp {
        MAutomationAdapter* adapter = nullptr;
        int index = 0;
        bool moving = false;
        double current = 0; // what the sound used last
        double target = 0;
        double step = 0; // per sample
        double seen = 0; // what the adapter showed after the last step
    };
    void Move(Ramp& ramp, double value);

    std::vector<Ramp> ramps;
    bool unfinished = false; // Finish is still due, for instance because an exception ended the block
    std::atomic<bool> reset = true;
};
