/*
 * Computes the table of all rows once, at the first call, and hands out views into it, which stay
 * valid because the table is static.
 */
#include "dsp/Butterworth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

using Rows = std::array<std::array<double, maximalButterworthSections>, maximalButterworthSections>;

Rows ComputeRows()
{
    Rows rows{};
    // Two sections, for example, get 0.5 / sin(pi / 8) = 1.307 and 0.5 / sin(3 pi / 8) = 0.541.
    for (int count = 1; count <= maximalButterworthSections; ++count)
        for (int i = 0; i < count; ++i)
            rows[count - 1][i] = 0.5 / std::sin((2 * i + 1) * std::numbers::pi / (4 * count));
    return rows;
}

} // namespace

std::span<const double> GetButterworthRow(int sectionCount)
{
    static const Rows rows = ComputeRows();
    const int count = std::clamp(sectionCount, 1, maximalButterworthSections);
    return { rows[count - 1].data(), static_cast<std::size_t>(count) };
}
