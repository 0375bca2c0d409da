#pragma once

#include "core/MList.h"

#include <atomic>
#include <vector>

class MAutomationAdapter;

// Leads parameters that changed since the last block to their new values in even steps, so that they don't jump. A
// block is cut into sub-blocks; every one of them is processed with the values that Process or Prepare left behind.
//
// Whoever writes a parameter meanwhile wins: its value stays, and the next block leads there.
class MParameterInterpolation {
public:
    // For another set of adapters.
    void Rebuild(const MList<MAutomationAdapter*>& adapters);
    // Settings changed as a whole: the next block begins with them at once. Any thread.
    void Reset() { reset = true; }

    // For a block that is too short to be cut: parameters take their new values at once.
    void Follow();
    // True when parameters move in this block. They are back at their old values then.
    bool Prepare(int count);
    void Process(int count); // after so many samples
    void Finish();

private:
    struct Ramp {
        MAutomationAdapter* adapter = nullptr;
        int index = 0;
        bool moving = false;
        double current = 0; // what the sound used last
        double target = 0;
        double step = 0; // a sample
        double seen = 0; // what the adapter showed after the last step
    };
    void Move(Ramp& ramp, double value);

    std::vector<Ramp> ramps;
    bool unfinished = false; // also after a block that an exception ended
    std::atomic<bool> reset = true;
};
