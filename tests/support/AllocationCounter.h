#pragma once

// How often this thread has taken or released memory so far.
long CountAllocations();

// While it lives, allocations on this thread fail: either the n-th one from now, counted from 1, or all from that one
// on.
class MMemoryShortage {
public:
    enum class Kind { Once, Lasting };

    MMemoryShortage(long allocation, Kind kind);
    ~MMemoryShortage();

    bool HasStruck() const { return left <= 0; }
    bool Refuses(); // counts an allocation, and says whether it has to fail

private:
    long left;
    Kind kind;
};
