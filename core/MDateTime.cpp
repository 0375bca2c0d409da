#include "core/MDateTime.h"

#include "core/MException.h"
#include "core/text/MFormat.h"
#include "platform/os/MSystemClock.h"

#include <algorithm>
#include <chrono>

namespace {

MDateTime FromSystem(const MSystemTime& time)
{
    const auto narrow = [](int value) { return static_cast<std::uint8_t>(value); };
    return { static_cast<std::int16_t>(time.year), narrow(time.month), narrow(time.day), narrow(time.hour),
        narrow(time.minute), narrow(time.second), time.millisecond * 1000 };
}

} // namespace

MDateTime MDateTime::NowUTC()
{
    return FromSystem(MSystemClock::GetUtc());
}

MDateTime MDateTime::NowLocal()
{
    return FromSystem(MSystemClock::GetLocal());
}

MString MDateTime::ToString() const
{
    return FormatDate() + " " + FormatTime();
}

MDateTime MDateTime::Parse(const MString& text)
{
    MString trimmed = text;
    trimmed.Trim();
    const int blank = trimmed.Find(u' ');
    if (blank < 0)
        throw MException("Invalid datetime format.");

    MDateTime result;
    result.ParseDate(trimmed.Mid(0, blank));
    result.ParseTime(trimmed.Mid(blank + 1));
    return result;
}

void MDateTime::ParseDate(const MString& text)
{
    MFormat::Scan("{0:04}-{1:02}-{2:02}", text).NextShort(year).NextByte(month).NextByte(day);
}

void MDateTime::ParseTime(const MString& text)
{
    MFormat::Scan("{0:02}:{1:02}:{2:02}.{3}", text)
        .NextByte(hour)
        .NextByte(minute)
        .NextByte(second)
        .NextInt(microseconds);
}

MString MDateTime::FormatDate() const
{
    return Format("{0:04}-{1:02}-{2:02}", year, month, day);
}

MString MDateTime::FormatTime(bool withFraction) const
{
    return Format(
        withFraction ? "{0:02}:{1:02}:{2:02}.{3}" : "{0:02}:{1:02}:{2:02}", hour, minute, second, microseconds);
}

int MDateTime::GetDayNumber() const
{
    using namespace std::chrono;
    const auto firstOfMonth = [](int year, int month) {
        return sys_days(std::chrono::year(year) / std::clamp(month, 1, 12) / 1).time_since_epoch().count();
    };
    // A day outside its month counts on into the next one.
    return static_cast<int>(firstOfMonth(year, month) - firstOfMonth(1, 1) + day - 1);
}

std::int64_t MDateTime::ToSeconds() const
{
    return std::int64_t{ GetDayNumber() } * 86400 + hour * 3600 + minute * 60 + second;
}
