/*
 * Draws a dial's pointer by computing, for each pixel near it, how much the line covers. The
 * constructor brings the fractions into the range that Paint relies on; Paint fills a mask with
 * the coverage and blends the colour through it.
 */
#include "gui/style/images/MNeedle.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/style/definition/Attributes.h"

#include <cmath>

namespace {

double ReadPart(const MXMLElement& element, const char* name, double absent)
{
    const double part = ReadNumber(element, name, absent);
    // Anything not above 0 gives 0, and that includes NaN, which std::clamp would let through.
    return part > 0 ? std::min(part, 1.0) : 0;
}

} // namespace

MNeedle::MNeedle(const MXMLElement& element)
    : color(ReadColor(element, "color", MColor::FromRGB(0)))
    , disabledAlpha(ReadByte(element, "disabledalpha", 255))
    , from(ReadPart(element, "from", 0))
    , to(std::max(from, ReadPart(element, "to", 1)))
    , width(ReadPart(element, "width", 0.1))
{
}

void MNeedle::Paint(MDrawer& drawer, MPointD center, double radius, MPointD direction, bool enabled) const
{
    // With a radius of 20 and a width of 0.1, the reach is 1.5: pixels up to 0.5 from the line are
    // covered fully, those at 1 by half, and those at 1.5 not at all.
    const double reach = width * radius / 2 + 0.5; // from the line to the middle of a pixel that is just untouched
    const int extent = int(to * radius + reach) + 1;
    const MRect area
        = MRect{ int(center.x), int(center.y), 1, 1 }.Shrunk(-extent, -extent).Intersected(drawer.GetClipRect());
    if (area.IsEmpty())
        return;

    MAlphaMask mask(area.Size());
    for (int y = 0; y < area.height; ++y)
        for (int x = 0; x < area.width; ++x) {
            const MPointD pixel = MPointD{ area.left + x + 0.5, area.top + y + 0.5 } - center;
            // The nearest point of the line, as a distance from the centre. Pixels beyond an end
            // are measured from that end, which makes it round.
            const double along = std::clamp(pixel.x * direction.x + pixel.y * direction.y, from * radius, to * radius);
            const MPointD away = pixel - MPointD{ along * direction.x, along * direction.y };
            const double coverage = std::clamp(reach - std::sqrt(away.x * away.x + away.y * away.y), 0.0, 1.0);
            mask.SetCoverage(x, y, std::uint8_t(255 * coverage + 0.25)); // symmetry gives exact halves: keep off them
        }
    mask.BuildRuns();
    drawer.AlphaMask(area, mask, {}, enabled ? color : Faded(color, disabledAlpha));
}
