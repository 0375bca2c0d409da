/*
 * Times blending, filling, blitting and line drawing on a bitmap of 1000 by 700 pixels, and has
 * pixman do the blending and the filling too. Each benchmark prepares its noise bitmaps before the
 * timed loop and then draws into the same target again and again, so later passes work on what
 * earlier ones left. The registrations at the end give both sides the same arguments, so their
 * times can be read in pairs.
 */
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/RowKernels.h"

#include <benchmark/benchmark.h>
#include <cmath>
#include <memory>
#include <pixman.h>
#include <random>

// The same work on a window's worth of pixels, by our own loops and by pixman's.
namespace {

constexpr MSize windowSize{ 1000, 700 };
constexpr MRect window = MRect::OfSize(windowSize);

// Noise, so that no pixel is skipped for being transparent or opaque.
MBitmap MakeNoise(MSize size)
{
    MBitmap bitmap(size);
    // Each call starts a new generator with the default seed, so all runs see the same noise and
    // two bitmaps of one size are equal.
    std::ranges::generate(
        bitmap.GetPixels(), [random = std::mt19937()]() mutable { return MColor::FromARGB(random()); });
    return bitmap;
}

auto ToPixman(MBitmap& bitmap)
{
    // The image only points at the pixels, so the bitmap must outlive it; the deleter gives up the
    // image, not the pixels. The stride is in bytes, 4000 for a width of 1000, which holds only if
    // the rows follow each other without gaps.
    return std::shared_ptr<pixman_image_t>(
        pixman_image_create_bits(PIXMAN_a8r8g8b8, bitmap.GetWidth(), bitmap.GetHeight(),
            reinterpret_cast<std::uint32_t*>(bitmap.GetRow(0)), bitmap.GetWidth() * 4),
        pixman_image_unref);
}

// The argument is the size of the source in percent of the window.
MSize GetSourceSize(const benchmark::State& state)
{
    const int percent = static_cast<int>(state.range(0));
    // 40 gives 400 by 280 pixels and 150 gives 1500 by 1050.
    return { windowSize.width * percent / 100, windowSize.height * percent / 100 };
}

void RasterSourceOver(benchmark::State& state)
{
    MBitmap target = MakeNoise(windowSize);
    const MBitmap source = MakeNoise(GetSourceSize(state));
    for (auto _ : state)
        if (source.GetSize() == windowSize)
            MBitmapRaster::BlitOver(target, window, source, {}, 255);
        else
            MBitmapRaster::StretchOver(target, window, source, source.GetRect(), 255, MBitmapRaster::Scaling::Both);
}

// It gets its source premultiplied, for free.
void RasterSourceOverByPixman(benchmark::State& state)
{
    MBitmap target = MakeNoise(windowSize), source = MakeNoise(GetSourceSize(state));
    // Treats the whole bitmap as one long row, which again needs rows without gaps.
    PremultiplyRow(source.GetRow(0), source.GetRow(0), static_cast<int>(source.GetPixels().size()));
    const auto to = ToPixman(target), from = ToPixman(source);
    if (source.GetSize() != windowSize) {
        // The transform leads from target to source coordinates, so at 40 percent each target
        // pixel moves 0.4 source pixels on.
        const pixman_fixed_t step = pixman_double_to_fixed(state.range(0) / 100.0);
        pixman_transform_t scale;
        pixman_transform_init_scale(&scale, step, step);
        pixman_image_set_transform(from.get(), &scale);
        pixman_image_set_filter(from.get(), PIXMAN_FILTER_BILINEAR, nullptr, 0);
        // Repeats the edge pixels, so that bilinear samples beyond the edge don't mix with
        // transparency.
        pixman_image_set_repeat(from.get(), PIXMAN_REPEAT_PAD);
    }
    for (auto _ : state)
        pixman_image_composite32(
            PIXMAN_OP_OVER, from.get(), nullptr, to.get(), 0, 0, 0, 0, 0, 0, window.width, window.height);
}

// The argument is the alpha of the colour.
void RasterFill(benchmark::State& state)
{
    MBitmap target = MakeNoise(windowSize);
    const MColor color{ 10, 20, 30, static_cast<std::uint8_t>(state.range(0)) };
    for (auto _ : state)
        MBitmapRaster::FillRectangle(target, window, color, color.alpha == 255 ? MColorOp::Copy : MColorOp::Alphablend);
}

void RasterFillByPixman(benchmark::State& state)
{
    MBitmap target = MakeNoise(windowSize);
    const auto to = ToPixman(target);
    // pixman wants 16 bits a channel and colours already multiplied by alpha. The factor 257 turns
    // 255 into 65535 and 128 into 32896, and the three colours stay below either.
    const pixman_color_t color{ 3000, 2000, 1000, static_cast<std::uint16_t>(state.range(0) * 257) };
    const pixman_box32_t box{ 0, 0, window.width, window.height };
    for (auto _ : state)
        pixman_image_fill_boxes(PIXMAN_OP_OVER, to.get(), &color, 1, &box);
}

// The argument is the mode.
void RasterBlit(benchmark::State& state)
{
    MBitmap target = MakeNoise(windowSize);
    const MBitmap source = MakeNoise(windowSize);
    for (auto _ : state)
        MBitmapRaster::BitBlt(target, window, source, {}, 200, MColorOp(state.range(0)));
}

// A graph across the window, with a point in every column.
void RasterCurve(benchmark::State& state)
{
    MBitmap target = MakeNoise(windowSize);
    std::vector<MPointD> points;
    // The height swings between 50 and 650, so the curve stays inside the 700 rows; 1000 points
    // make 999 lines.
    for (double x = 0; x < window.width; ++x)
        points.push_back({ x, 350 + 300 * std::sin(x / 50) });
    for (auto _ : state)
        for (std::size_t i = 1; i < points.size(); ++i)
            MBitmapRaster::LineF(target, points[i - 1], points[i], MColor::FromRGB(0xFFFFFF), MColorOp::Alphablend);
}

} // namespace

BENCHMARK(RasterSourceOver)->Arg(100)->Arg(40)->Arg(150)->Unit(benchmark::kMicrosecond);
BENCHMARK(RasterSourceOverByPixman)->Arg(100)->Arg(40)->Arg(150)->Unit(benchmark::kMicrosecond);
BENCHMARK(RasterFill)->Arg(255)->Arg(128)->Unit(benchmark::kMicrosecond);
BENCHMARK(RasterFillByPixman)->Arg(255)->Arg(128)->Unit(benchmark::kMicrosecond);
BENCHMARK(RasterBlit)
    ->Arg(int(MColorOp::Alphablend))
    ->Arg(int(MColorOp::Overlay))
    ->Arg(int(MColorOp::Color))
    ->Unit(benchmark::kMicrosecond);
BENCHMARK(RasterCurve)->Unit(benchmark::kMicrosecond);
