// Draws the response of every filter kind into filter_curves.svg, in the folder that the tests run in: a wrong curve is
// seen at once where a table of levels hides it.
#include "engine/FilterDesign.h"
#include "values/descriptions/BandWidth.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <gtest/gtest.h>

using namespace ValtrixProcessorFilters;

namespace {

constexpr int panelWidth = 300, panelHeight = 200, margin = 10, panelsInRow = 6;
// The scale runs from 24 dB at the top to -24 at the bottom, which puts 0 dB at half the height,
// where DrawPanel draws its line. Changing one number without the other moves the curves off that
// line.
constexpr double topLevel = 24, levelRange = 48;

void DrawCurve(std::ostream& svg, const FilterDesign& design, const char* colour)
{
    svg << "<polyline fill='none' stroke='" << colour << "' points='";
    for (int x = 0; x <= panelWidth; ++x) {
        // Runs from 20 Hz to 20 kHz in equal ratios; the middle of the panel is at about 632 Hz.
        const double frequency = 20 * std::pow(1000, static_cast<double>(x) / panelWidth);
        // The small addend keeps the logarithm finite where the response is zero. Such a point
        // then lies far below the panel and is clamped to its lower edge.
        const double level = 20 * std::log10(std::abs(design.GetResponse(frequency, 48000)) + 1e-9);
        const double y = (topLevel - level) / levelRange * panelHeight;
        svg << x << ',' << std::clamp(y, 0.0, static_cast<double>(panelHeight)) << ' ';
    }
    svg << "'/>\n";
}

void DrawPanel(std::ostream& svg, FilterKind kind)
{
    svg << "<rect width='" << panelWidth << "' height='" << panelHeight
        << "' fill='#f4f4f4'/>\n<path stroke='#bbb' d='M0 " << panelHeight / 2 << "H" << panelWidth
        << "'/>\n<text x='5' y='15' font-size='12'>" << static_cast<int>(kind) << "</text>\n";
    const char* const colours[] = { "#d33", "#e90", "#2a2", "#28d", "#83c" };
    for (int i = 0; i < 5; ++i) {
        // From narrow and steep to wide and gentle.
        const double q = std::pow(2.0, 2 - i);
        const BandShape band{ 1000, 48000, q, GetWidthFromQ(q), 8.0 - 2 * i };
        FilterDesign design;
        design.DesignHighOrder(kind, 12, band);
        DrawCurve(svg, design, colours[i]);
        design.DesignHighOrder(kind, -12, band);
        DrawCurve(svg, design, colours[i]);
    }
}

} // namespace

TEST(FilterCurves, AreDrawn)
{
    // Rounds up, so a last row that is not full still gets its height.
    constexpr int rows = (filterKindCount + panelsInRow - 1) / panelsInRow;
    std::ofstream svg("filter_curves.svg");
    svg << "<svg xmlns='http://www.w3.org/2000/svg' width='" << panelsInRow * (panelWidth + margin) << "' height='"
        << rows * (panelHeight + margin) << "'>\n";
    for (int kind = 0; kind < filterKindCount; ++kind) {
        // Fills the rows from left to right: kind 7 is in the second column of the second row, at
        // 310 and 210.
        svg << "<g transform='translate(" << kind % panelsInRow * (panelWidth + margin) << ' '
            << kind / panelsInRow * (panelHeight + margin) << ")'>\n";
        DrawPanel(svg, static_cast<FilterKind>(kind));
        svg << "</g>\n";
    }
    svg << "</svg>\n";
    // Output is buffered, so a failed write may show only after the flush. A file that couldn't be
    // opened fails here as well.
    EXPECT_TRUE(svg.flush().good());
}
