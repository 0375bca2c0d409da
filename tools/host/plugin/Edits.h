#pragma once

#include "tools/host/plugin/ParameterChange.h"

#include <mutex>
#include <utility>
#include <vector>

namespace host {

// The edits that a plugin has told its host to record, on whatever thread. The oldest are forgotten when nobody asks.
class Edits {
public:
    Edits() { changes.reserve(room); }

    void Add(std::uint32_t id, double value)
    {
        const std::lock_guard held(mutex);
        if (changes.size() == room)
            changes.erase(changes.begin(), changes.begin() + room / 2);
        changes.push_back({ 0, id, value });
    }

    std::vector<ParameterChange> Take()
    {
        const std::lock_guard held(mutex);
        std::vector<ParameterChange> taken = changes;
        changes.clear();
        return taken;
    }

private:
    static constexpr std::size_t room = 4096;

    std::mutex mutex;
    std::vector<ParameterChange> changes;
};

} // namespace host
