// The response of every kind of filter: a wrong curve is seen at once where a table of levels hides it.
#include "engine/FilterDesign.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/text/MContentData.h"
#include "tools/pictures/LoadScaledStyle.h"
#include "tools/pictures/MPicture.h"
#include "values/descriptions/BandWidth.h"

#include <algorithm>
#include <cmath>

using namespace ValtrixProcessorFilters;

namespace {

constexpr MSize panel = { 300, 200 };
constexpr int margin = 10, panelsInRow = 6;
// The panel reaches from 24 dB at the top to -24 dB at the bottom, with 0 dB in the middle.
constexpr double topLevel = 24, levelRange = 48;

void DrawCurve(MDrawer& drawer, const MRect& area, const FilterDesign& design, MColor color)
{
    std::vector<MPointD> points;
    // Both edges are included, so a width of 300 gives 301 points.
    for (int x = 0; x <= area.width; ++x) {
        // Logarithmic from 20 Hz at the left edge to 20 kHz at the right; the middle is about 632
        // Hz.
        const double frequency = 20 * std::pow(1000, static_cast<double>(x) / area.width);
        // The small addend keeps a response of zero away from the logarithm of 0; it gives -180 dB
        // instead.
        const double level = 20 * std::log10(std::abs(design.GetResponse(frequency, 48000)) + 1e-9);
        // Levels beyond the range run along the panel's edge. For example, 12 dB gives 0.25, which
        // is 50 pixels below the top of a panel 200 high.
        const double y = std::clamp((topLevel - level) / levelRange, 0.0, 1.0) * area.height;
        points.push_back({ static_cast<double>(area.left + x), area.top + y });
    }
    drawer.SmoothLine(points, 1, color);
}

void DrawPanel(MDrawer& drawer, const MRect& area, FilterKind kind)
{
    drawer.FillRectangle(area, MColor::FromRGB(0xF4F4F4));
    // The line of 0 dB.
    drawer.FillRectangle({ area.left, area.top + area.height / 2, area.width, 1 }, MColor::FromRGB(0xBBBBBB));
    MContentData::FromText(GetFilterKindName(kind, " ")).Paint(drawer, { area.left + 5, area.top, area.width, 20 });
    constexpr std::uint32_t colors[] = { 0xDD3333, 0xEE9900, 0x22AA22, 0x2288DD, 0x8833CC };
    for (int i = 0; i < 5; ++i) {
        // From narrow and steep to wide and gentle.
        const double q = std::pow(2.0, 2 - i);
        const BandShape band{ 1000, 48000, q, GetWidthFromQ(q), 8.0 - 2 * i };
        FilterDesign design;
        // Boost and cut share a colour, and the one design object is filled again for each curve
        // before it is drawn.
        for (const double gain : { 12, -12 }) {
            design.DesignHighOrder(kind, gain, band);
            DrawCurve(drawer, area, design, MColor::FromRGB(colors[i]));
        }
    }
}

const MPicture filterCurves("filter-curves", [] {
    // Rounds up, so that a last row that isn't full still gets its space: 13 kinds would need 3
    // rows.
    constexpr int rows = (filterKindCount + panelsInRow - 1) / panelsInRow;
    const MSize pitch = { panel.width + margin, panel.height + margin };
    MBitmap sheet({ panelsInRow * pitch.width, rows * pitch.height }, MBitmap::Kind::Surface);
    sheet.Fill(MColor::FromRGB(0xFFFFFF));
    // Kept in a variable of its own, because the drawer below works with the style it points to.
    const auto style = LoadScaledStyle(1);
    MDrawerUsingStyle drawer(sheet, *style, { .type = MControlType::Static, .state = { .enabled = true } });
    for (int kind = 0; kind < filterKindCount; ++kind) {
        // Kind 7 lands in column 1 of row 1, at (310, 210).
        const MPoint corner = { kind % panelsInRow * pitch.width, kind / panelsInRow * pitch.height };
        DrawPanel(drawer, MRect::At(corner, panel), static_cast<FilterKind>(kind));
    }
    return sheet;
});

} // namespace
