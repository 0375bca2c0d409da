#pragma once

#include "core/threads/MSynchronizer.h"

#include <functional>
#include <memory>
#include <vector>

// Changes many settings as a whole or not at all. Whatever may fail or takes time is done on copies while the sound
// goes on; Commit then only swaps. An operation that stores settings serves both directions this way, for a change that
// is never committed changes nothing:
//
//     document.Store("Version", change.Replace(version), 1);
class MSettingsChange {
public:
    // A copy that takes the original's place at Commit. The caller holds the lock that reading it needs. Swapping the
    // two must take no memory.
    template <typename Value>
    Value& Replace(Value& original)
    {
        const auto copy = std::make_shared<Value>(original);
        Add([&original, copy] { std::swap(original, *copy); });
        return *copy;
    }

    // Steps that can't fail: brief ones that sound waits for, and those that follow when it goes on.
    void Add(std::function<void()> step) { steps.push_back(std::move(step)); }
    void AddAfterwards(std::function<void()> step) { laterSteps.push_back(std::move(step)); }

    // The old values are released with this object, not under the lock.
    void Commit(MSynchronizer& effectLock);

private:
    std::vector<std::function<void()>> steps;
    std::vector<std::function<void()>> laterSteps;
};
