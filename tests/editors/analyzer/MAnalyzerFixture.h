#pragma once

#include "editors/analyzer/MAnalyzerGraphEditor.h"
#include "editors/analyzer/MPeakLabels.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"

#include <numbers>

// An analyzer that is switched on, and its graph editor alone in a window.
struct MAnalyzerFixture : MWindowTest {
    MAnalyzerFixture()
        : MWindowTest(LoadBuiltInStyle())
    {
        SetRate(48000);
        analyzer.SetDisplay(MSpectralAnalyzer::Display::Shown);
        editor.CreateToolbar();
        Open(window);
        Click(Find("Analyzer"));
    }

    void SetRate(double newRate) { analyzer.SetSampleRate(rate = newRate); }
    void Change(const MLive<MAnalyzerSettings>::Edit& edit)
    {
        editor.settings.Change(edit);
        Settle();
    }

    // Feeds the analyzer in steps of a twentieth of a second, and lets the editor's timer run after each.
    void Play(double seconds, const std::function<float()>& next)
    {
        std::vector<float> block(static_cast<std::size_t>(rate / 20));
        for (int step = 0; step < seconds * 20; ++step) {
            std::ranges::generate(block, std::ref(next));
            const float* const channels[] = { block.data(), block.data() };
            analyzer.FeedChannels(channels, 2, int(block.size()));
            analyzer.CatchUp();
            window.GetTopLevel().ActualiseWindowTree();
            editor.UpdateGraphs();
        }
        Settle();
    }
    void PlaySine(double seconds, double hertz, double amplitude = 0.5)
    {
        Play(seconds, [&] { return float(amplitude * std::sin(phase += 2 * std::numbers::pi * hertz / rate)); });
    }

    int GetColumn(double hertz) const
    {
        return MGraphTransform::Round(editor.GetTransform({ audibleLogFrequencies }).ToPixelX(std::log10(hertz)));
    }
    // The level of the painted curve at a frequency, in dB.
    double GetShownLevel(const MSpectrumGraph& curve, double hertz) const
    {
        const double row = curve.GetPixels()[GetColumn(hertz) - editor.GetGraphArea().left].y;
        return editor.GetTransform({ .y = editor.axisY.range }).ToValueY(row);
    }

    const MTestUserData user;
    MSpectralAnalyzer analyzer;
    MWindow window{ {}, { .size = { 880, 420 } } };
    MAnalyzerGraphEditor& editor = window.AddClient<MAnalyzerGraphEditor>(analyzer);
    const MSpectrumGraph& average = editor.GetCurve(MProcessorKind::Average);
    double rate = 0, phase = 0;
};
