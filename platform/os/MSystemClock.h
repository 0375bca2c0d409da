#pragma once

#include <cstdint>

struct MSystemTime {
    int year, month, day;
    int hour, minute, second, millisecond;
};

class MSystemClock {
public:
    static std::uint32_t GetMilliseconds(); // counts on from an unknown start and wraps after 49 days
    static MSystemTime GetUtc();
    static MSystemTime GetLocal();

    // For tests: Replace makes the clock show a given reading; null restores the real clock. Locks, threads and sockets
    // keep measuring their time-outs in real time.
    struct Reading {
        std::uint32_t milliseconds;
        MSystemTime utc;
        MSystemTime local;
    };
    static void Replace(const Reading* reading);

private:
    static MSystemTime ReadUtc();
    static MSystemTime ReadLocal();
};
