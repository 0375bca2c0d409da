// The general graphs and both families of meters, at 100 % and 200 %.

#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MAudioImageGraph.h"
#include "gui/graphs/MBarGraph.h"
#include "gui/graphs/MFunctionGraph.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/graphs/MLineGraphVertical.h"
#include "gui/graphs/MPeakMeter.h"
#include "gui/window/MWindow.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/pictures/LoadScaledStyle.h"
#include "tools/pictures/MPicture.h"

#include <cmath>

namespace {

class RippleGraph final : public MFunctionGraph {
    // Fills one value per pixel column, so i is the distance in pixels from the left edge of the
    // area. The swing around 0.5 widens and quickens with x; while x stays within 0 to 1, the
    // result stays within 0.05 and 0.95.
    void ComputeValues(const MGraphTransform& transform, std::span<double> values) override
    {
        for (std::size_t i = 0; i < values.size(); ++i) {
            const double x = transform.ToValueX(transform.area.left + double(i));
            values[i] = 0.5 + 0.45 * x * std::sin(50 * x * x);
        }
    }
};

void AddSampleGraphs(MLayout& row)
{
    MGraphEditor& curves = row.Add<MGraphEditor>("curves");
    curves.axisX
        = { audibleLogFrequencies, [](double x) { return FormatFrequencyFromLog10(x); }, MAxisRendererFrequencyLog() };
    curves.axisY.renderer = MAxisRendererVolumedBValues({ -24, 24 }, 6);
    curves.showCrosshairReadout = true;
    curves.CreateGraph<MLineGraphVerticalLogFrequency>().getValue = [] { return 1.6; };
    RippleGraph& ripple = curves.CreateGraph<RippleGraph>();
    ripple.baseline = 0.5;
    ripple.thick = true;

    MGraphEditor& bars = row.Add<MGraphEditor>("bars");
    MBarGraph& steps = bars.CreateGraph<MBarGraph>();
    steps.getCount = [] { return 8; };
    steps.getValue = [](int bar) { return 0.3 / (1 + bar); };
    std::vector<float> sound(20000);
    // A sweep that rises in pitch and fades: the phase grows with the square of i, and the
    // amplitude falls from 0.8 to about 0.15 at the last sample.
    for (std::size_t i = 0; i < sound.size(); ++i)
        sound[i] = static_cast<float>(0.8 * std::sin(double(i * i) / 6e5) * std::exp(-double(i) / 12000));
    bars.CreateGraph<MAudioImageGraph>().SetSource({ sound });
}

MBitmap DrawGeneralGraphs(double scale)
{
    // Declared before the desktop and the window, so destroyed after both: the meters are attached
    // to these levels, which still change once the window is open.
    MMeterLevels levels[6];
    MMemoryDesktop desktop(LoadScaledStyle(scale));
    desktop.GetSystem().workAreas = { { 0, 0, 3840, 2160 } };
    MWindow window;
    window.layout.minimalClientSize = { 860, 520 };
    MLayout& rows = window.AddLayout<MLayoutVertical>();
    AddSampleGraphs(rows.Add<MControl>().AddLayout<MLayoutHorizontal>());

    MControl& lower = rows.Add<MControl>();
    lower.layout.ratio.y = 60;
    MLayout& meters = lower.AddLayout<MLayoutHorizontal>();
    MPeakMeter& band = meters.Add<MPeakMeter>("band", MAxis::Horizontal);
    band.layout.ratio.y = 0;
    band.AddAxisdB();
    band.AddPeakMeter("Level", levels[0]);
    band.AddSpacer();
    band.AddGainRangeMeter("Gain", levels[1], levels[2], { -24, 24 });
    band.AddAxisdBLogarithmic({ -24, 24 });
    MPeakMeter& bridge = meters.Add<MPeakMeter>("bridge", MAxis::Vertical);
    bridge.layout.ratio.x = 0;
    bridge.AddAxisdBLogarithmic({ -20, 0 });
    bridge.AddGainReductionMeter("R", levels[3], -20);
    bridge.AddAxisdB();
    bridge.AddPeakMeter("In", levels[4]);
    bridge.AddSpacer();
    bridge.AddPeakMeter("Out", levels[5]);
    bridge.AddAxisdB();
    desktop.Open(window);

    // One peak for each entry of levels, in the order of the indexes used above: 9 and 3 go to
    // Gain, 1.2 goes to Out.
    const float peaks[] = { 0.5f, 9, 3, 0.5f, 0.25f, 1.2f };
    // The first pass feeds the peaks and the second feeds zeros, so the picture shows the meters
    // just after the sound has stopped. The wait in each pass gives the meters time to take up the
    // new levels.
    for (const float share : { 1.0f, 0.0f }) {
        for (int i = 0; i < 6; ++i) {
            levels[i].Raise(0, share * peaks[i]);
            levels[i].Raise(1, share * peaks[i] * 0.7f);
            levels[i].Advance(2, 5000, 44100);
        }
        desktop.Wait(MPeakMeter::interval);
    }
    // The crosshair readout needs the mouse over the curves. The offset is scaled to hit the same
    // spot in both pictures: 150, 60 becomes 300, 120.
    desktop.MoveTo({ desktop.Find("curves"), { int(150 * scale), int(60 * scale) } });
    return desktop.TakePicture(window);
}

// The name is the key in one map for all pictures, and emplace keeps the entry that came first, so
// a repeated name would lose its picture.
const MPicture generalGraphs("graphs", [] { return DrawGeneralGraphs(1); });
const MPicture largeGeneralGraphs("graphs-200", [] { return DrawGeneralGraphs(2); });

} // namespace
