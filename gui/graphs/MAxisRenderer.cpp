/*
 * Chooses the labels that fit into a strip and computes their places. Room for a label at position
 * 0 is reserved first; then the others are tried from the highest down, each against the one shown
 * before it. Labels that fit contribute their minor marks, the others may become grid lines
 * themselves. Shown labels and minor marks are collected in descending order and reversed at the
 * end.
 */
#include "gui/graphs/MAxisRenderer.h"

#include "gui/draw/TextLayout.h"

#include <algorithm>
#include <cmath>

MAxisRenderer::Layout MAxisRenderer::Arrange(
    const MFont& font, const MRect& strip, MAxis axis, int spacing, MGraphRange view) const
{
    Layout layout;
    if (labels.empty())
        return layout;

    // Distances count from the strip's left or bottom edge.
    const bool isHorizontal = axis == MAxis::Horizontal;
    // A strip of 101 pixels has the distances 0 to 100, so both ends of the axis fall on pixels of
    // the strip.
    const int length = Along(axis, strip.Size()) - 1;
    const auto toDistance = [&](double position) { return length * view.FractionOf(position); };
    const auto toWholeDistance = [&](double position) {
        // Limited before the cast, because a deep zoom can produce distances that don't fit into
        // an int.
        const double distance = MGraphRange{ -1e8, 1e8 }.Clamp(toDistance(position));
        return static_cast<int>(std::floor(distance + MGraphTransform::roundingSlack));
    };
    const auto isInView = [&](double position) {
        const int distance = toWholeDistance(position);
        return distance >= 0 && distance < length;
    };
    const auto toMark = [&](double position) {
        const double distance = toDistance(position);
        return Mark{ isHorizontal ? strip.left + distance : strip.Bottom() - distance, position };
    };
    const auto measure = [&](const Label& label) { return Along(axis, MeasureTextExtent(font, label.text)); };
    std::vector<Mark> hiddenMarks, minorMarks;
    const auto show = [&](const Label& label, int from, int extent) {
        // Vertical distances count upwards but slices start at the top: with Bottom() at 99, a
        // distance of 10 and an extent of 5 start at row 85.
        const int start = isHorizontal ? strip.left + from : strip.Bottom() - (from + extent - 1);
        // The index comes from the label's address, so show must be given an element of `labels`
        // itself, not a copy.
        layout.labels.push_back({ toMark(label.position), label.text, SliceAlong(axis, strip, start, extent),
            static_cast<int>(&label - labels.data()) });
        for (auto minor = label.minorPositions.rbegin(); minor != label.minorPositions.rend(); ++minor)
            minorMarks.push_back(toMark(*minor));
    };

    // From the highest label down, each has to fit between the one shown before and the label at the start. Gaps count
    // as they are before rounding, or of several equal ones only some might be large enough.
    const double gap = spacing - 1 - MGraphTransform::roundingSlack;
    // A single label takes the ordinary path through the loop, even at position 0.
    const bool hasStartLabel = labels.size() > 1 && labels.front().position == 0;
    const double low = hasStartLabel ? toDistance(0) + measure(labels.front()) + gap : -HUGE_VAL;
    double high = HUGE_VAL;
    for (auto label = labels.rbegin(); label != labels.rend() - hasStartLabel; ++label) {
        const int extent = measure(*label);
        // The end label finishes on the last pixel instead of being centred: with a length of 100
        // and an extent of 21 it covers 80 to 100. It is shown without a test for room.
        const bool isEndLabel = label == labels.rbegin() && label->position == 1;
        const double from = toDistance(label->position) - (isEndLabel ? extent - 1 : (extent - 1) / 2.0);
        if (isEndLabel || (from >= low && from + extent - 1 <= high)) {
            show(*label, toWholeDistance(label->position) - (isEndLabel ? extent - 1 : extent / 2), extent);
            // With a spacing of 4 and a label from 50, the next one down may reach 46, apart from
            // the rounding slack.
            high = from - 1 - gap;
        } else if (view == MGraphRange{} || isInView(label->position)) {
            // In the whole view each label that didn't fit leaves a mark; in a zoomed view only
            // those in sight do, so that the others don't displace the minor lines.
            hiddenMarks.push_back(toMark(label->position));
        }
    }
    if (hasStartLabel)
        show(labels.front(), toWholeDistance(0), measure(labels.front()));

    std::ranges::reverse(layout.labels);
    std::ranges::reverse(minorMarks);
    if (hasGrid)
        layout.gridLines = std::move(hiddenMarks.empty() ? minorMarks : hiddenMarks);
    return layout;
}
