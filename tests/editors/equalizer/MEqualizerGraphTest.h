/*
 * Converts frequencies and levels to pixels of the graph and back, and measures the plugin's
 * sound, so that tests can compare model, picture and sound. At and AtBand give spots for the
 * mouse, GetCurveAt reads the painted curve, and MeasureLevel sends an impulse through the session
 * and evaluates its response at one frequency.
 */
#pragma once

#include "editors/equalizer/EqShapeGraph.h"
#include "gui/graphs/MGraphEditor.h"
#include "tests/support/gui/MEditorTest.h"

#include <complex>
#include <numbers>

// The product's editor, with the means to point at places of its graph and to measure its sound.
class MEqualizerGraphTest : public MEditorTest {
protected:
    template <typename Graph>
    Graph& FindGraph(int number = 0) const
    {
        // number counts down at graphs of the wanted type alone, because the cast is tested first.
        // With 1 the second such graph is returned.
        for (MGraph* graph : graphEditor.GetGraphs())
            if (auto* wanted = dynamic_cast<Graph*>(graph); wanted != nullptr && number-- == 0)
                return *wanted;
        throw MException("No such graph.");
    }

    // Sizes the plot, so that round frequencies and levels can lie on whole pixels.
    void SetPlotSize(MSize size)
    {
        // What surrounds the plot keeps its size, so the editor grows by the difference between
        // the wanted and the present plot.
        const MSize editorSize = session.GetEditor().GetSize() + size - graphEditor.GetGraphArea().Size();
        session.CloseEditor();
        session.OpenEditor(editorSize);
    }

    MGraphTransform GetTransform() const { return graphEditor.GetTransform(equalizerRanges); }
    Spot At(double hertz, double decibels, MPoint offset = {}) const
    {
        // The offset is added after rounding, so it is in whole pixels.
        return { graphEditor, GetTransform().ToWholePixel({ std::log10(hertz), decibels }) + offset };
    }
    Spot AtBand(int band, MPoint offset = {}) const
    {
        return At(std::pow(10, bands[band].frequency), bands[band].gain, offset);
    }

    void Change(const std::function<void(MEqualizerBase&)>& edit)
    {
        effect.GetEqualizer().Change(edit);
        Settle();
    }

    // The level of the painted response curve at a frequency, in dB.
    double GetCurveAt(double hertz, int channel = 0) const
    {
        // The pixels are indexed by column from the left edge of the plot, so the frequency must
        // lie inside it.
        const int column
            = MGraphTransform::Round(GetTransform().ToPixelX(std::log10(hertz))) - GetTransform().area.left;
        return GetTransform().ToValueY(FindGraph<EqShapeGraph>(channel).GetPixels()[column].y);
    }

    MEditorSession::Sound MeasureImpulseResponse()
    {
        // Silence first, so that the tail of earlier sound does not mix with the response.
        session.input = [] { return 0.f; };
        session.Process(4800);
        session.input = [isFirst = true]() mutable { return std::exchange(isFirst, false) ? 1.f : 0.f; };
        return session.Process(8192);
    }
    static double GetLevel(const std::vector<float>& impulseResponse, double hertz)
    {
        const std::complex<double> delay = std::polar(1.0, -2 * std::numbers::pi * hertz / MEditorSession::sampleRate);
        std::complex<double> sum;
        // Going backwards, each step delays the sum by one sample and adds the next, which gives
        // the spectrum at this frequency without computing powers. A lone 1 yields 0 dB.
        for (auto sample = impulseResponse.rbegin(); sample != impulseResponse.rend(); ++sample)
            sum = sum * delay + static_cast<double>(*sample);
        return 20 * std::log10(std::abs(sum));
    }
    double MeasureLevel(double hertz) { return GetLevel(MeasureImpulseResponse()[0], hertz); }

    MGraphEditor& graphEditor = Find<MGraphEditor>("Graph");
    const std::array<BandPoint, MEqualizerBase::bandCount>& bands = effect.model.bands;
};
