#pragma once

#include "tools/host/vst3/ValueQueue.h"

#include <deque>

namespace host::vst3 {

// The parameter changes of one block, a queue for each parameter.
class ParameterChanges : public HostObject<ParameterChanges, ParameterChangesTable> {
public:
    ParameterChanges()
        : HostObject(functions)
    {
    }

    void Clear() { used = 0; }
    void Add(std::uint32_t parameter, std::int32_t offset, double value) { Queue(parameter).Add(offset, value); }

private:
    ValueQueue& Queue(std::uint32_t parameter);

    static void* GetParameterData(void* self, std::int32_t index);
    static void* AddParameterData(void* self, const std::uint32_t* parameter, std::int32_t* index);
    static const ParameterChangesTable functions;

    std::deque<ValueQueue> queues; // those past the used ones wait for the next block
    std::size_t used = 0;
};

} // namespace host::vst3
