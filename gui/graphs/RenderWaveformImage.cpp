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

double LimitWaveformSample(float sample)
{
    return std::isnan(sample) ? 0 : std::clamp<double>(sample, -1, 1);
}

// Draws one channel. A step is a column of the bitmap, or a row of it where time runs upwards.
struct MWaveformPainter {
    static constexpr std::uint8_t opacity = 240;

    int GetStepCount() const { return look.isVertical ? bitmap.GetHeight() : bitmap.GetWidth(); }
    int GetBreadth() const { return look.isVertical ? bitmap.GetWidth() : bitmap.GetHeight(); }
    int ToPixel(double sample) const
    {
        const double share = 1 - look.values.FractionOf(ApplyWaveformScale(sample, look.scale));
        return MGraphTransform::Round(share * (GetBreadth() - 1));
    }

    // From the lowest to the highest sample of each step. Spans are modulated, so that no channel hides another.
    void DrawSpans(std::span<const float> samples) const
    {
        const int stepCount = GetStepCount();
        MGraphRange before;
        for (int step = 0; step < stepCount; ++step) {
            MGraphRange own{ 1, -1 };
            for (std::size_t i = samples.size() * step / stepCount; i < samples.size() * (step + 1) / stepCount; ++i) {
                const double sample = LimitWaveformSample(samples[i]);
                own = { std::min(own.min, sample), std::max(own.max, sample) };
            }
            // Neighbours always touch.
            const MGraphRange span
                = step == 0 ? own : MGraphRange{ std::min(own.min, before.max), std::max(own.max, before.min) };
            before = own;
            const bool foldsOver = look.scale != MWaveformLook::Scale::Linear && span.min < 0 && span.max > 0;
            const int from = ToPixel(foldsOver ? std::max(-span.min, span.max) : span.max);
            const int to = foldsOver ? GetBreadth() - 1 : ToPixel(span.min);
            if (look.isVertical)
                MBitmapRaster::ModulateRow(bitmap, from, stepCount - 1 - step, to, color, opacity);
            else
                MBitmapRaster::ModulateColumn(bitmap, step, from, to, color, opacity);
        }
    }

    // From sample to sample. A single sample is a line from end to end.
    void DrawLines(std::span<const float> samples) const
    {
        const int lastStep = GetStepCount() - 1;
        const std::size_t lineCount = std::max<std::size_t>(samples.size() - 1, 1);
        const auto toPoint = [&](std::size_t i) {
            const int step = static_cast<int>(i * lastStep / lineCount);
            const int pixel = ToPixel(LimitWaveformSample(samples[std::min(i, samples.size() - 1)]));
            return look.isVertical ? MPoint{ pixel, lastStep - step } : MPoint{ step, pixel };
        };
        for (std::size_t i = 0; i < lineCount; ++i)
            MBitmapRaster::Line(bitmap, toPoint(i), toPoint(i + 1), color, MColorOp::Copy);
    }

    MBitmap& bitmap;
    const MWaveformLook& look;
    MColor color;
};

} // namespace

void RenderWaveformImage(
    const std::vector<std::span<const float>>& channels, MBitmap& bitmap, const MWaveformLook& look)
{
    if (bitmap.IsEmpty())
        throw MException("Bitmap is not initialized.");
    for (std::size_t i = 0; i < channels.size(); ++i) {
        const MColor color = channels.size() == 1 ? MColor{} : i % 2 == 0 ? look.evenChannels : look.oddChannels;
        const MWaveformPainter painter{ bitmap, look, color.WithAlpha(MWaveformPainter::opacity) };
        if (std::ssize(channels[i]) > painter.GetStepCount())
            painter.DrawSpans(channels[i]);
        else if (!channels[i].empty())
            painter.DrawLines(channels[i]);
    }
    bitmap.Blur(0.2f);
}
