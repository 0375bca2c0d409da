/*
 * Keeps events in a plain vector that host code touches directly, while a plugin counts, reads and
 * appends to the same vector through the table of functions.
 */
#pragma once

#include "tools/host/vst3/HostObject.h"

#include <vector>

namespace host::vst3 {

class EventList : public HostObject<EventList, EventListTable> {
public:
    EventList()
        : HostObject(functions)
    {
    }

    std::vector<Event> events;

private:
    static const EventListTable functions;
};

inline const EventListTable EventList::functions{
    unknown,
    [](void* self) { return static_cast<std::int32_t>(Self(self).events.size()); },
    [](void* self, std::int32_t index, Event* out) {
        // The index comes from the plugin, so it is checked on both sides: with three events, 0 to
        // 2 pass, and 3 leaves the output untouched.
        const auto& events = Self(self).events;
        if (index < 0 || index >= static_cast<std::int32_t>(events.size()))
            return resultFalse;
        *out = events[index];
        return resultOk;
    },
    [](void* self, const Event* event) {
        // This copies the record only. A data event keeps its pointer to the plugin's bytes, not
        // the bytes themselves.
        Self(self).events.push_back(*event);
        return resultOk;
    },
};

} // namespace host::vst3
