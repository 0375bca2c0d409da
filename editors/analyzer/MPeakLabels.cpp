/*
 * Finds a place for a text box near each listed spectrum peak and paints the boxes with lines to
 * their peaks. Paint runs the placement anew each time: ListLabels collects texts and sizes, then
 * PlaceLabels tries candidate places in order against a growing list of taken rectangles. What
 * fits ends up in `labels`, which Paint draws and which the next placement reads back to keep
 * boxes where they were. The result therefore depends on the previous paint as well as on the
 * current curves.
 */
#include "editors/analyzer/MPeakLabels.h"

#include "gui/draw/MDrawer.h"
#include "gui/draw/MFont.h"
#include "gui/graphs/MGraphEditor.h"

#include <algorithm>
#include <cmath>

namespace {

// Where a label may stand, the best place first: above its peak, or beside it.
std::vector<MRect> ListPlaces(MPoint peak, MSize size, int gap, const MRect& area)
{
    // Three heights times five sideways offsets. For a text of 60 by 12 pixels and a gap of 5, the
    // first place starts 30 pixels left of the peak and 17 above it, which leaves 5 free rows
    // between them. Near an edge MovedInto may push a place over the peak itself; the caller's
    // tests have to reject it then.
    std::vector<MRect> places;
    for (const int y : { -size.height - gap, -size.height / 2, -2 * size.height - gap })
        for (const int x : { -size.width / 2, 2 * gap, -2 * gap - size.width, 6 * gap, -6 * gap - size.width })
            places.push_back(MRect::At(peak + MPoint{ x, y }, size).MovedInto(area));
    return places;
}

MPoint FindNearest(const MRect& box, MPoint peak)
{
    // Moving a one-pixel rectangle into the box gives the box's pixel nearest to the peak. A peak
    // inside the box yields itself, and so a distance of 0.
    return MRect::At(peak, { 1, 1 }).MovedInto(box).Position();
}

double GetDistance(const MRect& box, MPoint peak)
{
    const MPoint way = FindNearest(box, peak) - peak;
    return std::hypot(way.x, way.y);
}

bool Crosses(const MGraph* graph, const MRect& box, const MRect& area)
{
    const auto* curve = dynamic_cast<const MFunctionGraph*>(graph);
    // The pixels are indexed by column below, so a curve that doesn't have exactly one value for
    // each column of the area can't be tested and counts as not crossing.
    if (curve == nullptr || !curve->visible || std::ssize(curve->GetPixels()) != area.width)
        return false;
    // Y grows downwards, so the minimum is the highest point. The box must lie inside the area, or
    // the subspan would leave the curve's pixels. Comparing the range of Y also catches a steep
    // curve that passes from above the box to below it between two columns.
    const auto [highest, lowest]
        = std::ranges::minmax(curve->GetPixels().subspan(box.left - area.left, box.width), {}, &MPointD::y);
    return highest.y <= box.Bottom() && lowest.y >= box.top;
}

} // namespace

std::vector<MPeakLabels::Label> MPeakLabels::ListLabels(const MGraphEditor& host, const MDrawer& drawer) const
{
    const MFont& font = drawer.GetFont(MStdFont::Small);
    std::vector<Label> found;
    for (const MSpectrumGraph* spectrum : spectra) {
        if (!spectrum->visible || !spectrum->look.showsPeaks)
            continue;
        for (const auto [logFrequency, level, hertz] : spectrum->FindPeaks()) {
            // Levels aren't clamped, so a peak above 0 dB exceeds 1. The limit puts its point at 1
            // instead of beyond it, where the test for the graph area could drop it.
            const MPoint peak = spectrum->GetTransform().ToWholePixel({ logFrequency, std::min(level, 1.0) });
            const MString text = FormatFrequency(hertz) + "  " + GetNoteName(hertz);
            // The box made from this carries just the size; PlaceLabels gives it a position.
            const MSize size{ font.GetTextWidth(text) + drawer.ResizeX(6), font.GetLineHeight() };
            if (host.GetGraphArea().Contains(peak))
                found.push_back({ text, peak, MRect::At({}, size), spectrum });
        }
    }
    return found;
}

void MPeakLabels::PlaceLabels(const MGraphEditor& host, const MDrawer& drawer)
{
    const MRect& area = host.GetGraphArea();
    const int gap = drawer.ResizeY(5);
    std::vector<MRect> taken = getObstacles ? getObstacles() : std::vector<MRect>();
    taken.push_back(host.GetReadoutArea(drawer));
    // This empties `labels` for the new result while the old boxes stay at hand for comparison.
    const std::vector<Label> former = std::exchange(labels, {});
    std::vector<Label> wanted = ListLabels(host, drawer);
    // The peaks are reserved before the first label is placed, so an early label can't cover the
    // peak of a later one. The negative values enlarge the rectangle: a gap of 5 gives -1.
    for (const Label& label : wanted)
        taken.push_back(MRect::At(label.peak, { 1, 1 }).Shrunk(-gap / 3, -gap / 3));

    for (Label& label : wanted) {
        // A label that is nearer to another peak would seem to name that one.
        const auto isFree = [&](const MRect& box) {
            const MRect withGap = box.Shrunk(-gap / 2, -gap / 2);
            const double distance = GetDistance(box, label.peak);
            // The distance test is strict, so the label's own entry in `wanted` doesn't reject it,
            // and a tie with another peak is allowed.
            return area.Contains(box)
                && std::ranges::none_of(taken, [&](const MRect& other) { return other.Intersects(withGap); })
                && std::ranges::none_of(
                    wanted, [&](const Label& other) { return GetDistance(box, other.peak) < distance; });
        };
        const auto isClear = [&](const MRect& box) {
            // isFree has to come first: it ensures that the box is inside the area, which Crosses
            // relies on.
            return isFree(box) && std::ranges::none_of(host.GetGraphs(), [&](const MGraph* graph) {
                return Crosses(graph, box, area);
            });
        };
        const MSize size = label.box.Size();
        // Fitting former places go in front of these and are tried first, at the old position but
        // with the size of the new text. With a gap of 5, a peak may have moved at most 5 pixels
        // sideways since the last paint to keep its place.
        std::vector<MRect> places = ListPlaces(label.peak, size, gap, area);
        // Text that jumps can't be read, so a label stays for as long as its place is free and near the peak.
        for (const Label& old : former)
            if (old.spectrum == label.spectrum && std::abs(old.peak.x - label.peak.x) <= gap
                && old.box.Shrunk(-7 * gap, -2 * size.height).Contains(label.peak))
                places.insert(places.begin(), MRect::At(old.box.Position(), size));
        // The first pass avoids curves too, so a former place that a curve now crosses loses to
        // another clear one. The second pass accepts crossed places, and if that fails as well,
        // the label is missing from this paint.
        auto place = std::ranges::find_if(places, isClear);
        if (place == places.end())
            place = std::ranges::find_if(places, isFree);
        if (place != places.end()) {
            label.box = *place;
            taken.push_back(*place);
            labels.push_back(label);
        }
    }
}

void MPeakLabels::Paint(MGraphEditor& host, MDrawer& drawer)
{
    PlaceLabels(host, drawer);
    // Scaling 100 and dividing keeps the fraction that a scaled 1 would lose to rounding: at one
    // and a half times the size this is 1.5.
    const double scale = drawer.ResizeY(100) / 100.0;
    const MColor ink = drawer.GetColor(MStdColor::Light);
    // The backing contrasts with the text: white under dark ink, nearly black under light ink, and
    // about two thirds opaque.
    const MColor paper = MColor::FromRGB(GetLuminance(ink) < 128 ? 0xFFFFFF : 0x202020).WithAlpha(170);
    for (const auto& [text, peak, box, spectrum] : labels) {
        const MColor curveColor = spectrum->GetColor(drawer);
        const MPoint nearest = FindNearest(box, peak);
        const MPointD leader[] = { { double(peak.x), double(peak.y) }, { double(nearest.x), double(nearest.y) } };
        drawer.SmoothLine(leader, scale, curveColor);
        // The first point alone, at four times the line's width, marks the peak.
        drawer.SmoothLine(std::span(leader).first(1), 4 * scale, curveColor);
        drawer.FillRoundRectangle(box, drawer.ResizeX(3), paper); // a sonogram may lie below
        drawer.AlignedTextOut(
            drawer.GetFont(MStdFont::Small), box, text, MTextFlags::Caption | MTextFlags::Center, ink);
    }
}
