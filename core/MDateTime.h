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

    // Formats as "2009-03-07 14:05:09".
    MString ToString() const;
    // Parses what ToString writes, optionally followed by microseconds (".250000"). Fields that can't be read keep
    // their defaults. Raises unless a blank separates date and time.
    static MDateTime Parse(const MString& text);
    // Each reads one half into this value. Fields that the text lacks stay as they are.
    void ParseDate(const MString& text);
    void ParseTime(const MString& text);

    MString FormatDate() const;
    // With withFraction, the microseconds follow a point, without leading zeros.
    MString FormatTime(bool withFraction = false) const;

    // Days and seconds since the first day of the year 1.
    int GetDayNumber() const;
    std::int64_t ToSeconds() const;

    bool operator==(const MDateTime&) const = default;
};
