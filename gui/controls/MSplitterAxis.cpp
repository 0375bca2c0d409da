#include "gui/controls/MSplitterAxis.h"

#include <algorithm>
#include <cmath>

int MSplitterAxis::GetMinimalLength() const
{
    int length = -separator;
    for (const Entry& entry : entries)
        length += entry.minimum + separator;
    return std::max(0, length);
}

int MSplitterAxis::GetStart(int index) const
{
    int start = 0;
    for (int i = 0; i < index; ++i)
        start += GetExtent(i) + separator;
    return start;
}

std::optional<int> MSplitterAxis::FindSeparator(int place) const
{
    for (int i = 0; i < Count() - 1; ++i)
        if (const int start = GetSeparatorStart(i); place >= start && place < start + separator)
            return i;
    return {};
}

void MSplitterAxis::Distribute(int length)
{
    const double room = std::max(0, length - (Count() - 1) * separator);
    double sum = 0;
    for (const Entry& entry : entries)
        sum += std::max(1.0, entry.size);
    // Sizes that fill the room stay exactly as they are, or separators would creep with every arrangement.
    if (std::abs(sum - room) > tolerance)
        for (Entry& entry : entries)
            entry.size = room * std::max(1.0, entry.size) / sum;

    double deficit = 0;
    double surplus = 0;
    for (const Entry& entry : entries)
        (entry.size < entry.minimum ? deficit : surplus) += std::abs(entry.size - entry.minimum);
    const bool canMeetMinimums = surplus + tolerance >= deficit;
    for (Entry& entry : entries) {
        const double given = canMeetMinimums ? std::clamp(entry.size - entry.minimum, 0.0, deficit) : 0;
        deficit -= given;
        entry.size = std::max<double>(entry.size - given, canMeetMinimums ? entry.minimum : 1);
    }
}

void MSplitterAxis::MoveSeparator(int index, int start)
{
    Entry& before = entries[index];
    Entry& after = entries[index + 1];
    const double both = before.size + after.size;
    before.size = std::max(
        before.minimum, std::min(start - GetStart(index), static_cast<int>(both + tolerance) - after.minimum));
    after.size = std::max(1.0, both - before.size);
}
