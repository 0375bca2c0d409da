#include "gui/graphs/MGraphAxis.h"

#include "gui/draw/MFont.h"

#include <algorithm>
#include <cmath>

namespace {

// Labels at even distances over the view, and a grid whose major lines are about as far apart on both axes.
MGraphAxis::Layout ArrangeEvenly(const MGraphAxis& axis, const MFont& font, const MRect& strip, MAxis direction,
    MGraphRange view, int gap, int labelDistance)
{
    const int steps = std::max(1, Along(direction, strip.Size()) / std::max(1, labelDistance));
    MAxisRenderer even;
    for (int i = 0; i <= steps; ++i)
        even.labels.push_back({ axis.Format(axis.range.Part(view).At(double(i) / steps)), double(i) / steps });
    // Where a column is too narrow, the numbers matter more than their unit.
    const auto isTooWide
        = [&](const MAxisRenderer::Label& label) { return font.GetTextWidth(label.text) > strip.width; };
    if (std::ranges::any_of(even.labels, isTooWide))
        for (MAxisRenderer::Label& label : even.labels)
            if (const int blank = label.text.Find(u' '); blank > 0)
                label.text = label.text.Mid(0, blank);

    MGraphAxis::Layout layout;
    layout.labels = even.Arrange(font, strip, direction, gap / 2).labels;
    const bool isHorizontal = direction == MAxis::Horizontal;
    const int divisions = std::max(1, axis.minorDivisions);
    const int lines = steps * divisions * (isHorizontal ? 2 : 1);
    for (int i = 1; i < lines; ++i) {
        const int distance = i * (Along(direction, strip.Size()) - 1) / lines;
        layout.gridLines.push_back(
            { isHorizontal ? strip.left + distance : strip.Bottom() - distance, i % divisions == 0 });
    }
    return layout;
}

// Labels for the lines of a zoomed axis and, where these are more than a third of the view apart, for places between.
MAxisRenderer LabelLines(const MAxisRenderer& scale, const std::vector<double>& lines, double viewLength)
{
    constexpr int maximalParts = 32; // enough for a view of a tenth
    MAxisRenderer labelled;
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const double distance = lines[i] - lines[i - 1];
        int parts = distance > 0 ? 1 : 0; // the ends may be there twice
        while (distance > parts * viewLength / 3 && parts < maximalParts)
            parts *= 2;
        for (int part = 0; part < parts; ++part)
            labelled.labels.push_back(scale.labelNear(std::lerp(lines[i - 1], lines[i], double(part) / parts)));
    }
    labelled.labels.push_back(scale.labelNear(1));
    return labelled;
}

} // namespace

MGraphAxis::Layout MGraphAxis::Arrange(
    const MFont& font, const MRect& strip, MAxis direction, MGraphRange view, int gap, int labelDistance) const
{
    const std::optional<MAxisRenderer>& scale = rendererOverride ? rendererOverride : renderer;
    if (!scale || view.Length() <= 0.1)
        return ArrangeEvenly(*this, font, strip, direction, view, gap, labelDistance);

    const MAxisRenderer::Layout arranged = scale->Arrange(font, strip, direction, gap, view);
    Layout layout;
    const auto addLine = [&](MAxisRenderer::Mark mark, bool isMajor) {
        layout.gridLines.push_back({ MGraphTransform::Round(mark.pixel), isMajor });
        layout.snapPositions.push_back(mark.position);
    };
    for (const MAxisRenderer::Mark& mark : arranged.gridLines)
        addLine(mark, false);
    const MAxisRenderer::ShownLabel* before = nullptr;
    const bool hasMinorLines = !scale->hasGrid && minorDivisions > 1;
    for (const MAxisRenderer::ShownLabel& label : arranged.labels) {
        addLine(label, true);
        // Marks whose labels didn't fit have lines too, since points snap to them.
        const int steps = before ? label.index - before->index : 1;
        const int divisions = std::max(steps, minorDivisions / steps * steps);
        for (int i = 1; before != nullptr && hasMinorLines && i < divisions; ++i) {
            const double share = double(i) / divisions;
            addLine(
                { std::lerp(before->pixel, label.pixel, share), std::lerp(before->position, label.position, share) },
                false);
        }
        before = &label;
        if (strip.Contains(label.area))
            layout.labels.push_back(label);
    }
    if (!layout.snapPositions.empty())
        layout.snapPositions.insert(layout.snapPositions.end(), { 0, 1 });
    std::ranges::sort(layout.snapPositions);

    // At least two labels have to be in view wherever the user scrolls to.
    const auto areTooFarApart = [&](const MAxisRenderer::Label& label, const MAxisRenderer::Label& next) {
        return next.position - label.position > 0.45 * view.Length();
    };
    if (view != MGraphRange{} && scale->labelNear
        && std::ranges::adjacent_find(scale->labels, areTooFarApart) != scale->labels.end()) {
        layout.labels
            = LabelLines(*scale, layout.snapPositions, view.Length()).Arrange(font, strip, direction, gap, view).labels;
        std::erase_if(layout.labels, [&](const auto& label) { return !strip.Contains(label.area); });
    }
    return layout;
}
