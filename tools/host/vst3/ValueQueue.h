/*
 * Stores the points of one parameter as offsets and values, and can be restarted for another
 * parameter.
 */
#pragma once

#include "tools/host/vst3/HostObject.h"

#include <vector>

namespace host::vst3 {

// The changes of one parameter during one block.
class ValueQueue : public HostObject<ValueQueue, ValueQueueTable> {
public:
    ValueQueue()
        : HostObject(functions)
    {
    }

    std::uint32_t Id() const { return id; }
    void Restart(std::uint32_t newId)
    {
        // Clearing the points normally keeps their memory, so a reused queue can often be filled
        // without allocating again.
        id = newId;
        points.clear();
    }
    // Points stay in the order of the calls and are neither sorted nor merged, so the caller must
    // add them by rising offset.
    void Add(std::int32_t offset, double value) { points.push_back({ offset, value }); }

private:
    struct Point {
        std::int32_t offset;
        double value;
    };

    static Result GetPoint(void* self, std::int32_t index, std::int32_t* offset, double* value);
    static Result AddPoint(void* self, std::int32_t offset, double value, std::int32_t* index);
    static const ValueQueueTable functions;

    std::uint32_t id = 0;
    std::vector<Point> points;
};

} // namespace host::vst3
