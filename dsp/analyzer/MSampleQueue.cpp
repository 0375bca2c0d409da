#include "dsp/analyzer/MSampleQueue.h"

#include <algorithm>

void MSampleQueue::Write(const float* source, int count)
{
    if (hasOverflowed)
        return;
    const int taken = std::min(count, capacity - GetWaiting());
    const auto start = static_cast<int>(written % capacity);
    const int beforeWrap = std::min(taken, capacity - start);
    std::copy_n(source, beforeWrap, samples.data() + start);
    std::copy_n(source + beforeWrap, taken - beforeWrap, samples.data());
    written.store(written + taken, std::memory_order_release);
    if (taken < count)
        hasOverflowed = true;
}

void MSampleQueue::Prepare()
{
    samples.resize(capacity);
    read = written.load();
}

int MSampleQueue::Read(float* destination, int maximalCount)
{
    const auto start = static_cast<int>(read % capacity);
    const int count = std::min({ maximalCount, GetWaiting(), capacity - start });
    if (count > 0) {
        std::copy_n(samples.data() + start, count, destination);
        read.store(read + count, std::memory_order_release);
    }
    return count;
}

bool MSampleQueue::PassGap()
{
    if (!hasOverflowed || GetWaiting() > 0)
        return false;
    hasOverflowed = false;
    return true;
}
