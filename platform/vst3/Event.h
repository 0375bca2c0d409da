#pragma once

#include <cstdint>

namespace Steinberg::Vst {

struct NoteOnEvent {
    std::int16_t channel;
    std::int16_t pitch;
    float tuning;
    float velocity;
    std::int32_t length;
    std::int32_t noteId; // -1: none.
};

struct NoteOffEvent {
    std::int16_t channel;
    std::int16_t pitch;
    float velocity;
    std::int32_t noteId;
    float tuning;
};

struct DataEvent {
    std::uint32_t size;
    std::uint32_t type;
    const std::uint8_t* bytes; // Valid during the call.
};

// Controllers, pitch bend and channel pressure never come as events: the host turns them into parameter changes.
struct Event {
    enum Type : std::uint16_t { kNoteOnEvent = 0, kNoteOffEvent = 1, kDataEvent = 2 };

    std::int32_t busIndex;
    std::int32_t sampleOffset;
    double ppqPosition;
    std::uint16_t flags;
    std::uint16_t type; // Later hosts send more types than the ones above.
    union {
        NoteOnEvent noteOn;
        NoteOffEvent noteOff;
        DataEvent data;
    };
};
static_assert(sizeof(Event) == 48);

} // namespace Steinberg::Vst
