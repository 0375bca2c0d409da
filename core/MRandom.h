#pragma once

#include <atomic>
#include <cstdint>

// The random numbers that all randomisers share. The same seed gives the same settings.
class MRandom {
public:
    static void SetSeed(std::uint32_t newSeed) { seed = newSeed; }
    static std::uint32_t GetSeed() { return seed; }

    static int Draw(); // 0 to 32767
    static double DrawUnit() { return Draw() / 32767.0; } // 0 to 1

private:
    static std::atomic<std::uint32_t> seed; // starts from the clock
};
