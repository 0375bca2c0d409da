#include "editors/equalizer/areas/MAreasGraph.h"

#include "gui/draw/MClipScope.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/raster/Blend.h"

#include <climits>

MAreasGraph::MAreasGraph(MLive<FrequencyAreas> areas)
    : MGraphWithRanges({ .x = audibleLogFrequencies })
    , areas(std::move(areas))
{
    onTop = true;
}

MRect MAreasGraph::GetAreaRectangle(const FrequencyArea& area) const
{
    int firstRow = INT_MAX, endRow = 0;
    for (const FrequencyArea& other : areas->items)
        if (other.isEnabled) {
            firstRow = std::min(firstRow, other.row);
            endRow = std::max(endRow, other.row + other.height);
        }
    const MGraphTransform transform = GetTransform();
    int row = areas->invertsRows ? endRow - area.row - area.height + firstRow : area.row;
    double pitch = GetHost()->ScaleY(areas->rowHeight);
    if (areas->maximizesRows) {
        row -= firstRow;
        pitch = (transform.area.height - 1.0) / (endRow - firstRow);
    }

    const auto corner = [&](double frequency, int rowEdge) {
        const int distance = MGraphTransform::Round(rowEdge * pitch);
        const int y = areas->startsOnTop ? transform.area.top + distance : transform.area.Bottom() - distance;
        return MRect{ MGraphTransform::Round(transform.ToPixelX(frequency)), y, 1, 1 };
    };
    return corner(area.lowest, row).United(corner(area.highest, row + area.height));
}

void MAreasGraph::Paint(MGraphEditor& host, MDrawer& drawer)
{
    const MClipScope clip(drawer, host.GetGraphArea());
    const int alpha = static_cast<int>(areas->opacity * 255);
    const MColor paper = Inverted(drawer.GetColor(MStdColor::Text));
    for (const FrequencyArea& area : areas->items) {
        if (!area.isEnabled || alpha == 0)
            continue;
        const MRect box = GetAreaRectangle(area);
        const MColor fill = Faded(area.color, alpha);
        // Choose the ink by the colour that is seen: a dark area that is mostly transparent looks light.
        const bool isDark = GetBrightness(Mix(paper, fill, fill.alpha)) < 128;
        const MColor ink = ChangeBrightness(area.color, isDark ? 180 : -180).WithAlpha(alpha);
        drawer.FillRectangle(box, fill);
        drawer.Rectangle(box, ink);
        // In the part that can be seen, so that the name stays in a zoomed view.
        MRect room = box.Shrunk(1, 1).Intersected(host.GetGraphArea());
        // The middle of an area of full height is the line of 0 dB, where curve and discs would cover the name.
        if (const int above = room.height * 2 / 3; room.height > host.GetGraphArea().height * 3 / 4)
            room = { room.left, room.top + above, room.width, room.height - above };
        drawer.AlignedTextOut(
            drawer.GetFont(MStdFont::Small), room, area.name, MTextFlags::Center | MTextFlags::Middle, ink);
    }
}
