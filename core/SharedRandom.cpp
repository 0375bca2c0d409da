#include "core/SharedRandom.h"

#include "platform/os/MSystemClock.h"

#include <atomic>

namespace {

std::atomic<std::uint32_t> seed = MSystemClock::GetMilliseconds();

} // namespace

int SharedRandom::Draw()
{
    std::uint32_t old = seed.load(std::memory_order_relaxed);
    std::uint32_t next;
    do {
        next = old * 214013 + 2531011;
    } while (!seed.compare_exchange_weak(old, next, std::memory_order_relaxed));
    return next >> 16 & largest;
}

void SharedRandom::Seed(std::uint32_t newSeed)
{
    seed = newSeed;
}
