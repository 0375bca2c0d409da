#pragma once

#include <cstdint>

namespace Vst2 {

enum EventType : std::int32_t { kVstMidiType = 1 };

// The header that all events share. Events of other types than MIDI have other sizes and bodies.
struct VstEvent {
    std::int32_t type;
    std::int32_t byteSize;
    std::int32_t deltaFrames;
    std::int32_t flags;
};

struct VstMidiEvent {
    std::int32_t type;
    std::int32_t byteSize;
    std::int32_t deltaFrames;
    std::int32_t flags;
    std::int32_t noteLength;
    std::int32_t noteOffset;
    std::uint8_t midiData[4];
    std::int8_t detune;
    std::uint8_t noteOffVelocity;
    std::uint8_t reserved[2];
};
static_assert(sizeof(VstMidiEvent) == 32);

// The head of an event block; the pointers to its events follow directly. Block and events live only during the call.
struct VstEvents {
    std::int32_t numEvents;
    std::intptr_t reserved;

    VstEvent** begin() { return reinterpret_cast<VstEvent**>(this + 1); }
    VstEvent** end() { return begin() + (numEvents > 0 ? numEvents : 0); }
};
static_assert(sizeof(VstEvents) == 16);

} // namespace Vst2
