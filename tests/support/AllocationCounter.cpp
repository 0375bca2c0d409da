/*
 * Replaces the global operators new and delete, to count allocations and releases per thread and
 * to refuse memory while a MMemoryShortage lives on that thread.
 */
#include "tests/support/AllocationCounter.h"

#include <cstdlib>
#include <new>

static thread_local long allocations = 0;
static thread_local MMemoryShortage* shortage = nullptr;

long CountAllocations()
{
    return allocations;
}

MMemoryShortage::MMemoryShortage(long allocation, Kind kind)
    : left(allocation)
    , kind(kind)
{
    shortage = this;
}

MMemoryShortage::~MMemoryShortage()
{
    shortage = nullptr;
}

bool MMemoryShortage::Refuses()
{
    // From 3, two allocations pass and the third is refused; Lasting goes on refusing below zero.
    return --left == 0 || (left < 0 && kind == Kind::Lasting);
}

void* operator new(std::size_t size, const std::nothrow_t&) noexcept
{
    ++allocations;
    // Zero bytes become one, as malloc(0) may return null, which would look like a shortage.
    return shortage && shortage->Refuses() ? nullptr : std::malloc(size > 0 ? size : 1);
}

void* operator new(std::size_t size)
{
    if (void* memory = operator new(size, std::nothrow))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    ++allocations;
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    operator delete(memory);
}
