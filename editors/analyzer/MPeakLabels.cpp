#include "editors/analyzer/MPeakLabels.h"

#include "gui/draw/MDrawer.h"
#include "gui/draw/MFont.h"
#include "gui/graphs/MGraphEditor.h"

#include <algorithm>
#include <cmath>

namespace {

// Finds a free place for a label: above the peak if possible, else beside it, else further up.
std::optional<MRect> FindLabelPlace(
    MPoint peak, MSize size, int gap, const MRect& area, const std::vector<MRect>& taken)
{
    const int centered = -size.width / 2, row = size.height + gap;
    const MPoint offsets[]
        = { { centered, -row }, { 2 * gap, -size.height / 2 }, { -2 * gap - size.width, -size.height / 2 },
              { centered, -2 * row }, { gap, -row }, { -gap - size.width, -row }, { centered, -3 * row } };
    for (const MPoint offset : offsets) {
        const MRect box = MRect::At(peak + offset, size).MovedInto(area);
        const MRect withGap = box.Shrunk(-gap / 2, -gap / 2);
        if (area.Contains(box) && !withGap.Contains(peak)
            && std::ranges::none_of(taken, [&](const MRect& other) { return other.Intersects(withGap); }))
            return box;
    }
    return {};
}

} // namespace

void MPeakLabels::PlaceLabels(const MGraphEditor& host, const MDrawer& drawer)
{
    const MFont& font = drawer.GetFont(MStdFont::Small);
    const MRect& area = host.GetGraphArea();
    std::vector<MRect> taken = getObstacles ? getObstacles() : std::vector<MRect>();
    taken.push_back(host.GetReadoutArea(drawer));
    labels.clear();
    for (const MSpectrumGraph* spectrum : spectra) {
        if (!spectrum->visible || !spectrum->look.showsPeaks)
            continue;
        // A label is more opaque than its curve, or the text couldn't be read. Those of lower peaks are paler.
        const MColor curveColor = spectrum->GetColor(drawer);
        const MColor strong = curveColor.WithAlpha(ClampToByte(curveColor.alpha * 3 / 2));
        int rankAlpha = 255;
        for (const auto [logFrequency, level] : spectrum->FindPeaks()) {
            const MColor labelColor = Faded(strong, std::exchange(rankAlpha, rankAlpha - 20));
            const MPoint peak = spectrum->GetTransform().ToWholePixel({ logFrequency, std::min(level, 1.0) });
            const double hertz = std::pow(10, logFrequency);
            const MString text = FormatFrequency(hertz) + "  " + GetNoteName(hertz);
            const MSize size{ font.GetTextWidth(text) + drawer.ResizeX(10), font.GetLineHeight() + drawer.ResizeY(2) };
            const std::optional<MRect> box = FindLabelPlace(peak, size, drawer.ResizeY(5), area, taken);
            if (box && area.Contains(peak)) {
                labels.push_back({ text, peak, *box, labelColor });
                taken.push_back(*box);
            }
        }
    }
}

void MPeakLabels::Paint(MGraphEditor& host, MDrawer& drawer)
{
    PlaceLabels(host, drawer);
    const double scale = drawer.ResizeY(100) / 100.0;
    for (const auto& [text, peak, box, labelColor] : labels) {
        const MPoint nearest = MRect::At(peak, { 1, 1 }).MovedInto(box).Position();
        const MPointD leader[] = { { double(peak.x), double(peak.y) }, { double(nearest.x), double(nearest.y) } };
        drawer.SmoothLine(leader, scale, Faded(labelColor, 150));
        drawer.SmoothLine(std::span(leader).first(1), 4 * scale, labelColor);
    }
    for (const auto& [text, peak, box, labelColor] : labels) {
        const MColor ink = MColor::FromRGB(GetLuminance(labelColor) < 128 ? 0xFFFFFF : 0);
        drawer.FillRoundRectangle(box, drawer.ResizeX(3), labelColor);
        drawer.AlignedTextOut(drawer.GetFont(MStdFont::Small), box, text, MTextFlags::Caption | MTextFlags::Center,
            ink.WithAlpha(ClampToByte(2 * labelColor.alpha)));
    }
}
