#pragma once

#include <cstdint>

// The random numbers that all randomisers share. Any thread may draw.
class SharedRandom {
public:
    static constexpr int largest = 32767;

    static int Draw(); // 0 to largest
    static double DrawPosition() { return static_cast<double>(Draw()) / largest; } // 0 to 1, both included
    static bool DrawSwitch() { return Draw() & 1; }
    static int DrawIndex(int count); // below count, and at most 65535
    // Moves a position at random by up to `amount` in either direction; the result may lie outside 0 to 1. An amount of
    // 1 or more draws a new position, regardless of the old one.
    static double MovePosition(double position, double amount);
    static void Seed(std::uint32_t newSeed);

    // A seed for an object that has a generator of its own. It comes from a second, wider sequence.
    static std::uint64_t DrawSeed();
};
