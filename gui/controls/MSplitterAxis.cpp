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
    const bool fits = std::abs(sum - room) < 1e-6;
    for (Entry& entry : entries)
        entry.size = std::max(1.0, fits ? entry.size : room * entry.size / sum);

    // With their fractions: the sum has to stay, or the next arranging would move the separators again.
    const auto getSpare = [](const Entry& entry) { return entry.size - entry.minimum; };
    double deficit = 0;
    double surplus = 0;
    for (const Entry& entry : entries)
        (getSpare(entry) < 0 ? deficit : surplus) += std::abs(getSpare(entry));
    if (deficit == 0 || surplus < deficit - 1e-6)
        return;
    for (Entry& entry : entries) {
        const double given = std::clamp(getSpare(entry), 0.0, deficit);
        deficit -= given;
        entry.size = std::max<double>(entry.minimum, entry.size - given);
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
