// What the analyzer makes of music-like sound, without any of the editor's graphs: spectra above, a sonogram below; the
// default settings on the left, super-resolution on the right.
#include "core/Decibels.h"
#include "dsp/analyzer/MSpectralAnalyzer.h"
#include "gui/raster/MBitmapRaster.h"
#include "tools/pictures/MPicture.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace {

constexpr int sampleRate = 48000, length = 8 * sampleRate;
constexpr int curveHeight = 320, sonogramHeight = 380;
constexpr double range = 100; // dB

// A bass line, a melody with vibrato, and a hi-hat.
std::vector<float> MakeMusic()
{
    constexpr double turn = 2 * std::numbers::pi;
    constexpr double bass[] = { 55, 41.2, 43.65, 49 },
                     melody[] = { 440, 523.25, 659.26, 587.33, 880, 784, 659.26, 493.88 };
    std::minstd_rand random;
    std::vector<float> music(length);
    double lastNoise = 0;
    for (int i = 0; i < length; ++i) {
        const double time = static_cast<double>(i) / sampleRate, inNote = std::fmod(time, 1);
        const double swell = std::min({ 1.0, 50 * inNote, 20 * (1 - inNote) });
        const double voice = melody[static_cast<int>(time)] * (inNote + 0.0003 * std::sin(turn * 5 * time));
        double sample = 0;
        for (int harmonic = 1; harmonic <= 6; ++harmonic)
            sample += 0.5 / (harmonic * harmonic) * std::sin(turn * harmonic * bass[static_cast<int>(time / 2)] * time)
                + 0.15 / harmonic * swell * std::sin(turn * harmonic * voice);
        const double noise = std::uniform_real_distribution(-1.0, 1.0)(random);
        music[i] = static_cast<float>(sample + 0.2 * std::exp(-25 * std::fmod(time, 0.5)) * (noise - lastNoise));
        lastNoise = noise;
    }
    return music;
}

// From 0 at the bottom of the range to 1 at its top.
double GetHeight(float magnitude)
{
    return std::clamp(1 + ToDecibels(magnitude) / range, 0.0, 1.0);
}

void DrawCurve(MBitmap& sheet, int left, const MSpectrum& spectrum, MColor color)
{
    const auto place = [&](int point) {
        return MPoint{ left + point, static_cast<int>((curveHeight - 1) * (1 - GetHeight(spectrum[point]))) };
    };
    for (int point = 1; point < displayPointCount; ++point)
        MBitmapRaster::Line(sheet, place(point - 1), place(point), color, MColorOp::Alphablend);
}

void DrawRow(MBitmap& sheet, int left, int y, const MSpectrum& row)
{
    for (int point = 0; point < displayPointCount; ++point) {
        const double height = GetHeight(row[point]);
        sheet.At(left + point, y) = MColor::FromHSV({ static_cast<std::uint8_t>(190 * (1 - height)), 230,
            static_cast<std::uint8_t>(255 * std::min(1.0, 1.6 * height)) });
    }
}

void DrawAnalysis(MBitmap& sheet, int left, const std::vector<float>& music, MAnalyzerSettings settings)
{
    settings.isEnabled = settings.isSonogramEnabled = true;
    for (MAnalyzerGraphSettings& graph : settings.graphs)
        graph.isEnabled = true;
    MSpectralAnalyzer analyzer;
    analyzer.SetSampleRate(sampleRate);
    analyzer.Reinitialize(settings);
    analyzer.SetDisplay(MSpectralAnalyzer::Display::Shown);

    constexpr int blockLength = 1000;
    for (int block = 0; block < sonogramHeight; ++block) {
        const float* const samples = music.data() + block * blockLength;
        analyzer.FeedChannels(&samples, 1, blockLength);
        analyzer.CatchUp();
        for (const MSpectrum& row : analyzer.TakeSonogramRows())
            for (int y = block; y < std::min(block + 2, sonogramHeight); ++y)
                DrawRow(sheet, left, curveHeight + y, row);
    }

    for (const double frequency : { 100, 1000, 10000 }) {
        const int x = left + static_cast<int>(displayPointCount * std::log10(frequency / lowestDisplayFrequency) / 3);
        MBitmapRaster::Line(sheet, { x, 0 }, { x, curveHeight }, MColor::FromRGB(0xC0C0C0), MColorOp::Alphablend);
    }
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
