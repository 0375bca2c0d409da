#include "gui/graphs/RenderWaveformImage.h"

#include "core/Decibels.h"
#include "core/MException.h"
#include "gui/raster/MBitmapRaster.h"

namespace {

double ApplyWaveformScale(double sample, MWaveformLook::Scale scale)
{
    using enum MWaveformLook::Scale;
    if (scale == Linear || scale == Absolute || scale == Squared)
        return scale == Linear ? sample : scale == Absolute ? std::abs(sample) : sample * sample;
    return std::max(0.0, ToDecibels(std::abs(sample)) / (scale == Decibels90 ? 90 : 120) + 1);
}

// The lowest and the highest sample of one of so many steps in time. Where steps outnumber samples, they lie on the
// straight lines between these.
MGraphRange MeasureWaveformStep(std::span<const float> samples, int step, int stepCount)
{
    const auto at = [&](std::size_t i) { return std::isnan(samples[i]) ? 0 : std::clamp<double>(samples[i], -1, 1); };
    if (samples.size() <= std::size_t(stepCount)) {
        const double place = double(step) * double(samples.size() - 1) / std::max(1, stepCount - 1);
        const auto before = static_cast<std::size_t>(place);
        const double value
            = std::lerp(at(before), at(std::min(before + 1, samples.size() - 1)), place - double(before));
        return { value, value };
    }
    MGraphRange extremes{ 1, -1 };
    for (std::size_t i = samples.size() * step / stepCount; i < samples.size() * (step + 1) / stepCount; ++i)
        extremes = { std::min(extremes.min, at(i)), std::max(extremes.max, at(i)) };
    return extremes;
}

void RenderWaveformChannel(std::span<const float> samples, MBitmap& bitmap, const MWaveformLook& look, MColor color)
{
    const int stepCount = look.isVertical ? bitmap.GetHeight() : bitmap.GetWidth();
    const int breadth = look.isVertical ? bitmap.GetWidth() : bitmap.GetHeight();
    const auto toPixel = [&](double sample) {
        const double share = 1 - look.values.FractionOf(ApplyWaveformScale(sample, look.scale));
        return MGraphTransform::Round(share * (breadth - 1));
    };
    MGraphRange before;
    for (int step = 0; step < stepCount; ++step) {
        const MGraphRange own = MeasureWaveformStep(samples, step, stepCount);
        // Neighbours always touch.
        const MGraphRange span
            = step == 0 ? own : MGraphRange{ std::min(own.min, before.max), std::max(own.max, before.min) };
        before = own;
        const bool foldsOver = look.scale != MWaveformLook::Scale::Linear && span.min < 0 && span.max > 0;
        const int a = toPixel(foldsOver ? std::max(-span.min, span.max) : span.max);
        const int b = foldsOver ? breadth - 1 : toPixel(span.min);
        const int first = std::min(a, b), length = std::abs(a - b) + 1;
        MBitmapRaster::FillRectangle(bitmap,
            look.isVertical ? MRect{ first, stepCount - 1 - step, length, 1 } : MRect{ step, first, 1, length },
            color.WithAlpha(240), MColorOp::Copy);
    }
}

} // namespace

void RenderWaveformImage(
    const std::vector<std::span<const float>>& channels, MBitmap& bitmap, const MWaveformLook& look)
{
    if (bitmap.IsEmpty())
        throw MException("Bitmap is not initialized.");
    for (std::size_t i = 0; i < channels.size(); ++i) {
        const MColor color = channels.size() == 1 ? MColor{} : i % 2 == 0 ? look.evenChannels : look.oddChannels;
        if (!channels[i].empty())
            RenderWaveformChannel(channels[i], bitmap, look, color);
    }
    bitmap.Blur(0.2f);
}
