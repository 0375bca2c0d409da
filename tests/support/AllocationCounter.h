#pragma once

// How often this thread has taken or released memory so far.
long CountAllocations();

// While it lives, memory runs out for this thread: at one of its next allocations, counted from 1, or from that one on.
class MMemoryShortage {
public:
    enum class Kind { Once, Lasting };

    MMemoryShortage(long allocation, Kind kind);
    ~MMemoryShortage();

    bool HasStruck() const { return left <= 0; }
    bool Refuses(); // the next allocation

private:
    long left;
    Kind kind;
};
