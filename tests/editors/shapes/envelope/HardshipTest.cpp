/*
 * Puts the envelope editor under conditions that are rare in daily use: extreme ranges, failing
 * allocations, the longest curve and a plugin that vanishes while a menu is open. The first tests
 * use a record of their own, the last ones a band of a running plugin, where the sound uses the
 * same curve.
 */
#include "tests/editors/shapes/envelope/MEnvelopeTest.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/gui/MEditorTest.h"

#include <cmath>

namespace {

using EnvelopeHardship = MEnvelopeTest;

TEST_F(EnvelopeHardship, AnyRangeCanBeShownAndEdited)
{
    // An empty range, a reversed one, one whose width of 2e308 is more than a double can hold, and
    // one so small that dividing by it overflows.
    for (const MGraphRange range : { MGraphRange{ 1, 1 }, { 1, -1 }, { -1e308, 1e308 }, { 0, 1e-320 } }) {
        MEnvelope curve = { .points = {}, .minX = range.min, .maxX = range.max, .minY = range.min, .maxY = range.max };
        curve.AddEndPoints(range.min, range.max);
        curve.ClampPoints();
        Load(curve);
        DoubleClick(control.graphEditor);
        Drag(control.graphEditor, { 40, 40 });
        Drag(control.graphEditor, { 40, 40 }, { .control = true });
        EXPECT_TRUE(std::ranges::is_sorted(Collect(record))) << range.max;
    }
}

TEST_F(EnvelopeHardship, WithoutMemoryAChangeHappensWhollyOrNotAtAll)
{
    traceHook = [](const MString&) {}; // the toolkit reports the shortages that it survives
    // Each round lets a later allocation fail, until a round needs fewer than that and the
    // shortage no longer strikes.
    for (long allocation = 1;; ++allocation) {
        Load(MakeCurve({ 0, 1 }));
        MEnvelopeGraph graph(live);
        // Stays true if bad_alloc skips the assignment below.
        bool hasStruck = true;
        try {
            const MMemoryShortage shortage(allocation, MMemoryShortage::Kind::Once);
            graph.edited->Change([](MEnvelope& curve) { InsertPoint(curve, { 0.5, 1 }); });
            graph.Actualise();
            hasStruck = shortage.HasStruck();
        } catch (const std::bad_alloc&) {
        }
        // The shortage has ended with the try block, so the graph can now catch up; it must show
        // the record whether or not the point got in.
        control.graphEditor.AddGraph(graph);
        Settle();
        graph.Actualise();
        EXPECT_EQ(graph.GetEnvelope(), record) << allocation;
        if (!hasStruck)
            break;
    }
}

// The level transformation of the first band, which the sound uses.
class EnvelopeInPlugin : public MEditorTest {
protected:
    EnvelopeInPlugin()
    {
        band.Change([](BandPoint& edited) {
            BandSettings::enabled.Set(edited, true);
            BandSettings::dynamicsEnabled.Set(edited, true);
            BandSettings::dynamicsDepth.Set(edited, 6);
            BandSettings::gainShapeEnabled.Set(edited, true);
        });
        auto& window = session.GetEditor().AddOwnedObject(
            std::make_unique<MWindow>("", MWindowSetup{ .owner = &session.GetEditor() }));
        control = &window.AddClient<MEnvelopeEditorControl>(
            "Shape", band.Part([](BandPoint& whole) { return &whole.dynamics.gainShape.curve; }));
        Open(window);
    }

    const MLive<BandPoint> band = effect.GetBand(0);
    // The window owns it, and the plugin's editor owns the window.
    MEnvelopeEditorControl* control;
};

TEST_F(EnvelopeInPlugin, TheLongestCurveCostsTheSoundNoMemoryAndLoadsAgain)
{
    const auto countForBlock = [&] {
        const long before = CountAllocations();
        session.Process(512);
        return CountAllocations() - before;
    };
    // The first block may allocate things that later ones reuse, so only the second gives the
    // measure.
    countForBlock();
    const long ofTheHost = countForBlock();
    control->graph.edited->Change([](MEnvelope& curve) {
        for (int i = 1; i < maximalEnvelopePoints - 1; ++i)
            InsertPoint(curve, { i / 8192.0, 0.1 + 0.05 * std::sin(i / 50.0) });
    });
    Settle();
    DoubleClick({ control->graphEditor, control->graph.GetTransform().ToWholePixel({ 0.8, 0.2 }) });
    EXPECT_EQ(countForBlock(), ofTheHost);

    session.LoadState(session.SaveState());
    session.Play(50);
    EXPECT_EQ(control->graph.GetEnvelope().points.size(), 4096u);
}

TEST_F(EnvelopeInPlugin, ThePluginMayBeRemovedUnderTheStepSequencer)
{
    // The outer steps run in the menu that the right click opens, the inner ones in what its item
    // opens. The plugin goes while both are still waiting, so `control` must not be used
    // afterwards.
    InModalLoop([&] {
        InModalLoop([&] { session.RemovePlugin(); });
        Click(Find("StepSequencer"));
    });
    RightClick(control->graphEditor);
}

} // namespace
