// The analyzer's results for music-like sound, without any of the editor's graphs: spectra above, a sonogram below; the
// default settings on the left, super-resolution on the right.
#include "core/Decibels.h"
#include "dsp/analyzer/MSpectralAnalyzer.h"
#include "gui/raster/MBitmapRaster.h"
#include "tools/pictures/MPicture.h"
#include "tools/session/MMusic.h"
#include "values/AudibleRange.h"

#include <algorithm>
#include <cmath>

namespace {

// Eight seconds are 384000 samples. DrawAnalysis reads 380 blocks of 1000, so it stays within
// them; a taller sonogram or longer blocks need a longer piece.
constexpr int sampleRate = 48000, length = 8 * sampleRate;
constexpr int curveHeight = 320, sonogramHeight = 380;
constexpr double range = 100; // dB

std::vector<float> MakeMusic()
{
    std::vector<float> music(length);
    std::ranges::generate(music, MMusic(sampleRate));
    return music;
}

// From 0 at the bottom of the range to 1 at its top.
double GetHeight(float magnitude)
{
    // With a range of 100 dB, 0 dB gives 1, -50 dB gives 0.5, and -100 dB or less gives 0.
    return std::clamp(1 + ToDecibels(magnitude) / range, 0.0, 1.0);
}

void DrawCurve(MBitmap& sheet, int left, const MSpectrum& spectrum, MColor color)
{
    const auto place = [&](int point) {
        // Bitmap rows count downwards, so the height is turned over: 1 lands on row 0 and 0 on row
        // 319.
        return MPoint{ left + point, static_cast<int>((curveHeight - 1) * (1 - GetHeight(spectrum[point]))) };
    };
    for (int point = 1; point < displayPointCount; ++point)
        MBitmapRaster::Line(sheet, place(point - 1), place(point), color, MColorOp::Alphablend);
}

void DrawRow(MBitmap& sheet, int left, int y, const MSpectrum& row)
{
    for (int point = 0; point < displayPointCount; ++point) {
        const double height = GetHeight(row[point]);
        // The hue falls from 190 for silence to 0 for full level, while the brightness is at its
        // maximum from a height of 0.625 up. A height of 0.5 gives hue 95 and brightness 204.
        sheet.At(left + point, y) = MColor::FromHSV({ static_cast<std::uint8_t>(190 * (1 - height)), 230,
            static_cast<std::uint8_t>(255 * std::min(1.0, 1.6 * height)) });
    }
}

void DrawAnalysis(MBitmap& sheet, int left, const std::vector<float>& music, MAnalyzerSettings settings)
{
    // The settings are a copy, so these switches do not reach the caller, which uses its own again
    // for the second analysis.
    settings.isEnabled = settings.isSonogramEnabled = true;
    for (MAnalyzerGraphSettings& graph : settings.graphs)
        graph.isEnabled = true;
    MSpectralAnalyzer analyzer;
    analyzer.SetSampleRate(sampleRate);
    analyzer.Reinitialize(settings);
    analyzer.SetDisplay(MSpectralAnalyzer::Display::Shown);

    // Each block moves the sonogram down by one pixel row, so a row stands for 1000 samples, about
    // 21 ms.
    constexpr int blockLength = 1000;
    for (int block = 0; block < sonogramHeight; ++block) {
        const float* const samples = music.data() + block * blockLength;
        analyzer.FeedChannels(&samples, 1, blockLength);
        // Called before the rows are taken, so that those due from this block can be among them.
        // Each row is drawn two pixels high, which covers the next line in case the next block
        // yields none; a later row paints over it.
        analyzer.CatchUp();
        for (const MSpectrum& row : analyzer.TakeSonogramRows())
            for (int y = block; y < std::min(block + 2, sonogramHeight); ++y)
                DrawRow(sheet, left, curveHeight + y, row);
    }

    for (const double frequency : { 100, 1000, 10000 }) {
        // The scale is logarithmic and spans three decades: the lowest frequency is at the left
        // edge, and a thousand times that would be at the right.
        const int x = left + static_cast<int>(displayPointCount * std::log10(frequency / lowestAudibleFrequency) / 3);
        MBitmapRaster::Line(sheet, { x, 0 }, { x, curveHeight }, MColor::FromRGB(0xC0C0C0), MColorOp::Alphablend);
    }
    // Runs backwards so that the curve of kind 0 is drawn last and lies on top.
    for (int kind = processorKindCount - 1; kind >= 0; --kind)
        DrawCurve(sheet, left, analyzer.GetSpectrum(static_cast<MProcessorKind>(kind)), settings.graphs[kind].color);
}

const MPicture spectrum("spectrum", [] {
    constexpr int gap = 8;
    MBitmap sheet({ 2 * displayPointCount + gap, curveHeight + sonogramHeight });
    sheet.Fill(MColor::FromRGB(0xFFFFFF));
    const std::vector<float> music = MakeMusic();
    MAnalyzerSettings settings;
    DrawAnalysis(sheet, 0, music, settings);
    settings.isSuperResolution = true;
    DrawAnalysis(sheet, displayPointCount + gap, music, settings);
    return sheet;
});

} // namespace
