#include "core/text/FormatDuration.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"

MString FormatDuration(std::int64_t seconds)
{
    const std::int64_t minutes = seconds / 60;
    const std::int64_t hours = minutes / 60;
    const std::int64_t days = hours / 24;
    const auto format = [](const char* pattern, std::int64_t first, std::int64_t second) {
        return Format(Translate(pattern), first, second);
    };
    if (days >= 1)
        return format("{0} days, {1} hours", days, hours % 24);
    if (hours >= 1)
        return format("{0} hours, {1} min", hours, minutes % 60);
    return format("{0} min, {1} sec", minutes % 60, seconds % 60);
}
