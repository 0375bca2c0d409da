#include "platform/os/MSystemClock.h"

#include "platform/os/win32/WindowsHeader.h"

namespace {

MSystemTime ReadClock(void(WINAPI* read)(SYSTEMTIME*))
{
    SYSTEMTIME now;
    read(&now);
    return { now.wYear, now.wMonth, now.wDay, now.wHour, now.wMinute, now.wSecond, now.wMilliseconds };
}

} // namespace

MSystemTime MSystemClock::ReadUtc()
{
    return ReadClock(GetSystemTime);
}

MSystemTime MSystemClock::ReadLocal()
{
    return ReadClock(GetLocalTime);
}
