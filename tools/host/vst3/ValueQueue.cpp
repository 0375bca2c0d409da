/*
 * Answers a plugin's calls on one parameter's queue by reading or extending the points that the
 * host's own calls use too.
 */
#include "tools/host/vst3/ValueQueue.h"

namespace host::vst3 {

const ValueQueueTable ValueQueue::functions{
    unknown,
    [](void* self) { return Self(self).id; },
    [](void* self) { return static_cast<std::int32_t>(Self(self).points.size()); },
    GetPoint,
    AddPoint,
};

Result ValueQueue::GetPoint(void* self, std::int32_t index, std::int32_t* offset, double* value)
{
    const auto& points = Self(self).points;
    // A refused index leaves both outputs as they were, so the caller must check the result before
    // using them.
    if (index < 0 || index >= static_cast<std::int32_t>(points.size()))
        return resultFalse;
    *offset = points[index].offset;
    *value = points[index].value;
    return resultOk;
}

Result ValueQueue::AddPoint(void* self, std::int32_t offset, double value, std::int32_t* index)
{
    Self(self).Add(offset, value);
    // Add appends, so the new point is the last one: after the third point the index is 2.
    if (index)
        *index = static_cast<std::int32_t>(Self(self).points.size()) - 1;
    return resultOk;
}

} // namespace host::vst3
