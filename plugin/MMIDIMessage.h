#pragma once

#include <cstdint>

// A channel message as it goes over the wire. Messages with one data byte leave the second one at 0.
struct MMIDIMessage {
    std::uint8_t status = 0;
    std::uint8_t data1 = 0;
    std::uint8_t data2 = 0;

    bool operator==(const MMIDIMessage&) const = default;
};
