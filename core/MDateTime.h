#pragma once

#include "core/text/MString.h"

// A date with a time of day, as a clock shows it: nothing here knows time zones.
struct MDateTime {
    std::int16_t year = 1980;
    std::uint8_t month = 1;
    std::uint8_t day = 1;
    std::uint8_t hour = 0;
    std::uint8_t minute = 0;
    std::uint8_t second = 0;
    std::int32_t microseconds = 0;

    static MDateTime NowUTC();
    static MDateTime NowLocal();

    // "2009-03-07 14:05:09"
    MString ToString() const;
    // Reads that form, also with ".250000" after it. What can't be read keeps the values above; a text that isn't two
    // words raises.
    static MDateTime Parse(const MString& text);

    MString FormatDate() const;
    // The fraction is the plain number of microseconds.
    MString FormatTime(bool withFraction = false) const;

    // Days and seconds since the first day of the year 1.
    int GetDayNumber() const;
    std::int64_t ToSeconds() const;

    bool operator==(const MDateTime&) const = default;
};
