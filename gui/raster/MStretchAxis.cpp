/*
 * Works out, for one axis, which two neighbouring source pixels each visible target pixel mixes
 * and with what weights. The three builders cut the destination to the clip and add one tap for
 * each pixel that remains, beginning at `start`. Positions are still counted from the uncut
 * destination, so clipping doesn't shift the picture. When nothing is visible there are no taps.
 */
#include "gui/raster/MStretchAxis.h"

namespace {

using Range = MStretchAxis::Range;

Range Intersect(Range a, Range b)
{
    return { std::max(a.first, b.first), std::min(a.last, b.last) };
}

// Rounds towards zero, and clamps to a limit that is larger than any bitmap.
int Truncate(float pixels)
{
    // Casting a float that an int can't hold is undefined, hence the clamp first.
    return static_cast<int>(std::clamp(pixels, -1e9f, 1e9f));
}

} // namespace

MStretchAxis MStretchAxis::ScaleByEnds(const Layout& layout)
{
    const auto& [destination, clip, part, sourceLength] = layout;
    const float lastPixel = static_cast<float>(sourceLength - 1);
    float from = static_cast<float>(part.first), to = static_cast<float>(part.last);
    // Five pixels showing part 0 to 2 get a step of 2 / 4 = 0.5. A single pixel has no distance to
    // divide by: its step is 0 and it shows the part's first pixel.
    const float step = destination.Count() > 1 ? (to - from) / static_cast<float>(destination.Count() - 1) : 0;
    const float stepsPerPixel = step != 0 ? 1 / step : 0;

    Range visible = Intersect(destination, clip);
    if (visible.last < visible.first)
        return {};
    from += static_cast<float>(visible.first - destination.first) * step;
    to -= static_cast<float>(destination.last - visible.last) * step;
    if (from < 0) {
        // With a step of 0.5 and `from` at -2, the first 4 pixels lie before the source and are
        // skipped.
        visible.first -= Truncate(stepsPerPixel * from);
        from = 0;
    }
    // With 10 source pixels, `from` at 0 and a step of 0.5, at most (9 - 0) * 2 = 18 pixels follow
    // the first.
    if (to >= static_cast<float>(sourceLength))
        visible.last = visible.first + std::min(visible.Count() - 1, Truncate((lastPixel - from) * stepsPerPixel));

    MStretchAxis axis;
    axis.start = visible.first;
    for (int i = 0; i < visible.Count(); ++i) {
        const float position = std::min(static_cast<float>(i) * step + from, lastPixel);
        const int pixel = std::min(static_cast<int>(position), sourceLength - 1);
        // Position 1.5 gives pixel 1 with the weights 128 and 127.
        axis.AddTap(sourceLength, pixel, static_cast<int>((position - static_cast<float>(pixel)) * 255), 255);
    }
    return axis;
}

MStretchAxis MStretchAxis::ScaleEvenly(const Layout& layout)
{
    const Range visible = Intersect(layout.destination, layout.clip);
    const Range part = Intersect(layout.part, { 0, layout.sourceLength - 1 });
    MStretchAxis axis;
    axis.start = visible.first;
    for (int at = visible.first; at <= visible.last && part.first <= part.last; ++at) {
        // The centre of this pixel, in 256ths of a pixel from the centre of the part's first one.
        const double center = (at - layout.destination.first + 0.5) * part.Count() / layout.destination.Count() - 0.5;
        // Two source pixels on four target pixels have centres at -0.25, 0.25, 0.75 and 1.25.
        // Clamping makes the outer ones 0 and 1, so the positions are 0, 64, 192 and 256.
        const auto position = static_cast<std::int64_t>(std::clamp(center, 0.0, part.Count() - 1.0) * 256 + 0.5);
        axis.AddTap(layout.sourceLength, part.first + static_cast<int>(position / 256), position % 256, 256);
    }
    return axis;
}

MStretchAxis MStretchAxis::Repeat(const Layout& layout, Weights weights)
{
    const Range visible = Intersect(layout.destination, layout.clip);
    const Range part = Intersect(layout.part, { 0, layout.sourceLength - 1 });
    MStretchAxis axis;
    axis.start = visible.first;
    // The visible range never starts before the destination, so the remainder can't be negative.
    // For part 4 to 6 and a destination from 10, target pixel 14 shows 4 + 4 % 3 = 5.
    for (int at = visible.first; at <= visible.last && part.first <= part.last; ++at)
        axis.AddTap(layout.sourceLength, part.first + (at - layout.destination.first) % part.Count(), 0,
            weights == Weights::Exact ? 256 : 255);
    return axis;
}

void MStretchAxis::AddTap(int sourceLength, int pixel, int towardsNext, int weightSum)
{
    // The last pixel has no next one: it is reached from the one before.
    if (pixel > 0 && pixel == sourceLength - 1) {
        // Of 5 pixels, the last becomes pixel 3 with all weight on its neighbour, so the pair
        // stays inside the source. A source of one pixel keeps pixel 0 and gives the next one no
        // weight.
        --pixel;
        towardsNext = weightSum;
    }
    taps.push_back(
        { pixel, static_cast<std::uint16_t>(weightSum - towardsNext), static_cast<std::uint16_t>(towardsNext) });
}
