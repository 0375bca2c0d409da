/*
 * Gives a plugin one queue for each changed parameter and lets it add more, reusing the queues of
 * earlier blocks. The used count separates live queues from spare ones, so clearing only resets
 * that count.
 */
#include "tools/host/vst3/ParameterChanges.h"

namespace host::vst3 {

const ParameterChangesTable ParameterChanges::functions{
    unknown,
    [](void* self) { return static_cast<std::int32_t>(Self(self).used); },
    GetParameterData,
    AddParameterData,
};

ValueQueue& ParameterChanges::Queue(std::uint32_t parameter)
{
    // A parameter that already has a queue gets the same one again, so no parameter appears twice
    // in a block.
    for (std::size_t i = 0; i < used; ++i)
        if (queues[i].Id() == parameter)
            return queues[i];
    // Growing a deque at its end leaves its elements in place, so queue addresses that the plugin
    // already holds stay valid.
    if (used == queues.size())
        queues.emplace_back();
    queues[used].Restart(parameter);
    return queues[used++];
}

void* ParameterChanges::GetParameterData(void* self, std::int32_t index)
{
    ParameterChanges& changes = Self(self);
    return index >= 0 && index < static_cast<std::int32_t>(changes.used) ? changes.queues[index].Address() : nullptr;
}

void* ParameterChanges::AddParameterData(void* self, const std::uint32_t* parameter, std::int32_t* index)
{
    ParameterChanges& changes = Self(self);
    ValueQueue& queue = changes.Queue(*parameter);
    // The queue's position is found by address, and a null index skips the search altogether.
    for (std::size_t i = 0; index && i < changes.used; ++i)
        if (&changes.queues[i] == &queue)
            *index = static_cast<std::int32_t>(i);
    return queue.Address();
}

} // namespace host::vst3
