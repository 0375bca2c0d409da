#include "platform/os/MSystemClock.h"

#include <ctime>
#include <sys/time.h>

namespace {

MSystemTime ReadClock(tm* (*split)(const time_t*, tm*))
{
    timeval now;
    gettimeofday(&now, nullptr);
    tm parts;
    split(&now.tv_sec, &parts);
    return { parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec,
        static_cast<int>(now.tv_usec / 1000) };
}

} // namespace

MSystemTime MSystemClock::ReadUtc()
{
    return ReadClock(gmtime_r);
}

MSystemTime MSystemClock::ReadLocal()
{
    return ReadClock(localtime_r);
}
