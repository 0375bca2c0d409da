#include "core/MRandom.h"

#include "platform/os/MSystemClock.h"

std::atomic<std::uint32_t> MRandom::seed = MSystemClock::GetMilliseconds();

int MRandom::Draw()
{
    const std::uint32_t next = seed * 214013 + 2531011;
    seed = next;
    return static_cast<int>(next >> 16 & 0x7FFF);
}
