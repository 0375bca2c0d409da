#include "core/SharedRandom.h"

#include "core/MDateTime.h"
#include "platform/os/MSystemClock.h"

#include <atomic>

namespace {

std::atomic<std::uint32_t> seed = MSystemClock::GetMilliseconds();

template <typename State>
State Advance(std::atomic<State>& state)
{
    State old = state.load(std::memory_order_relaxed);
    State next;
    do {
        next = old * 214013 + 2531011;
    } while (!state.compare_exchange_weak(old, next, std::memory_order_relaxed));
    return next;
}

std::uint64_t GetFirstWideState()
{
    const MDateTime now = MDateTime::NowLocal();
    const std::uint64_t microseconds = now.ToSeconds() * 1'000'000 + now.microseconds;
    return (microseconds + 1) * (microseconds * 0xABCDEF12);
}

} // namespace

int SharedRandom::Draw()
{
    return Advance(seed) >> 16 & largest;
}

int SharedRandom::DrawIndex(int count)
{
    return static_cast<int>(Advance(seed) >> 16) % count;
}

double SharedRandom::MovePosition(double position, double amount)
{
    const double drawn = DrawPosition();
    return amount >= 1 ? drawn : position + (2 * drawn - 1) * amount;
}

void SharedRandom::Seed(std::uint32_t newSeed)
{
    seed = newSeed;
}

std::uint64_t SharedRandom::DrawSeed()
{
    static std::atomic<std::uint64_t> state = GetFirstWideState();
    return Advance(state);
}
