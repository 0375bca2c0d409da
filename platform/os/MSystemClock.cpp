/*
 * Gives the time from the real clock, or from a fixed reading while one is set. Only the reading's
 * address is kept, so it has to outlive its use.
 */
#include "platform/os/MSystemClock.h"

#include <atomic>
#include <chrono>

namespace {

std::atomic<const MSystemClock::Reading*> replacement = nullptr;

}

void MSystemClock::Replace(const Reading* reading)
{
    replacement = reading;
}

std::uint32_t MSystemClock::GetMilliseconds()
{
    // Loaded once into a local, so that a Replace on another thread can't turn it to null between
    // the check and the use.
    if (const Reading* reading = replacement)
        return reading->milliseconds;
    const auto passed = std::chrono::steady_clock::now().time_since_epoch();
    return static_cast<std::uint32_t>(std::chrono::duration_cast<std::chrono::milliseconds>(passed).count());
}

MSystemTime MSystemClock::GetUtc()
{
    if (const Reading* reading = replacement)
        return reading->utc;
    return ReadUtc();
}

MSystemTime MSystemClock::GetLocal()
{
    if (const Reading* reading = replacement)
        return reading->local;
    return ReadLocal();
}
