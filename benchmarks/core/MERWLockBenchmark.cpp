/*
 * Times a shared acquire and release on one thread, without contention, for MERWLock and for
 * std::shared_mutex as the measure to compare it with.
 */
#include "core/threads/MERWLock.h"

#include <benchmark/benchmark.h>
#include <shared_mutex>

static void ReadLock(benchmark::State& state)
{
    MERWLock lock;
    for (auto _ : state) {
        lock.Acquire(MLockMode::Read);
        lock.Release(MLockMode::Read);
    }
}
BENCHMARK(ReadLock);

static void ReadLockOfStandardLibrary(benchmark::State& state)
{
    std::shared_mutex lock;
    for (auto _ : state) {
        lock.lock_shared();
        lock.unlock_shared();
    }
}
BENCHMARK(ReadLockOfStandardLibrary);
