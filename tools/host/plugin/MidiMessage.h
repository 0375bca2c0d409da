#pragma once

#include <array>
#include <cstdint>

namespace host {

struct MidiMessage {
    long long offset = 0; // in samples, from the start of the block or of the sound
    std::array<std::uint8_t, 3> bytes{};
};

} // namespace host
