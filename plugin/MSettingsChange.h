#pragma once

#include "core/threads/MSynchronizer.h"

#include <functional>
#include <memory>
#include <vector>

// Changes many settings as a whole or not at all. Whatever may fail or takes time is done on copies while the sound
// goes on; Commit then only swaps. A change that is never committed changes nothing, so one Store function serves both
// saving and loading:
//
//     document.Store("Version", change.Replace(version), 1);
class MSettingsChange {
public:
    // Returns a copy that Commit will swap with the original. The caller holds the lock needed to read the original.
    // The swap must not allocate.
    template <typename Value>
    Value& Replace(Value& original)
    {
        const auto copy = std::make_shared<Value>(original);
        Add([&original, copy] { std::swap(original, *copy); });
        return *copy;
    }

    // Add steps for Commit, which must not fail. Those of Add run under the effect lock and have to be brief; those of
    // AddAfterwards run once it is released.
    void Add(std::function<void()> step) { steps.push_back(std::move(step)); }
    void AddAfterwards(std::function<void()> step) { laterSteps.push_back(std::move(step)); }

    // Runs the steps. The old values are freed with this object, not under the lock.
    void Commit(MSynchronizer& effectLock);

private:
    std::vector<std::function<void()>> steps;
    std::vector<std::function<void()>> laterSteps;
};
