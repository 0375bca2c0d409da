#include "gui/controls/MSplitterAxis.h"

#include <algorithm>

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
    for (Entry& entry : entries)
        entry.size = std::max(1.0, sum == room ? entry.size : room * entry.size / sum);

    const auto getSpare = [](const Entry& entry) { return static_cast<int>(entry.size - entry.minimum); };
    int deficit = 0;
    int surplus = 0;
    for (const Entry& entry : entries)
        (getSpare(entry) < 0 ? deficit : surplus) += std::abs(getSpare(entry));
    if (deficit == 0 || surplus < deficit)
        return;
    for (Entry& entry : entries) {
        const int given = std::clamp(getSpare(entry), 0, deficit);
        deficit -= given;
        entry.size = getSpare(entry) < 0 ? entry.minimum : entry.size - given;
    }
}

void MSplitterAxis::MoveSeparator(int index, int start)
{
    Entry& before = entries[index];
    Entry& after = entries[index + 1];
    const double both = before.size + after.size;
    before.size = std::max(before.minimum, std::min(start - GetStart(index), static_cast<int>(both) - after.minimum));
    after.size = std::max(1.0, both - before.size);
}
