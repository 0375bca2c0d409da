#include "gui/graphs/MGraphEditor.h"

#include "gui/draw/MDrawer.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MAudioImageGraph.h"
#include "gui/graphs/MBarGraph.h"
#include "gui/graphs/MFunctionGraph.h"
#include "gui/graphs/MLineGraphVertical.h"
#include "gui/graphs/RenderWaveformImage.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

struct GraphEditor : MWindowTest {
    // With a graph area of 601 by 301.
    GraphEditor()
    {
        Open(window);
        window.SetSize(window.GetSize() + MSize{ 601 - area.width, 301 - area.height });
        Settle();
    }

    Spot At(int fromLeft, int fromBottom) const
    {
        return { editor, { area.left + fromLeft, area.Bottom() - fromBottom } };
    }
    MColor GetPixelAt(int fromLeft, int fromBottom)
    {
        return TakePicture(editor).At(area.left + fromLeft, area.Bottom() - fromBottom);
    }
    void ExpectView(MGraphRanges expected)
    {
        EXPECT_NEAR(editor.GetView().x.min, expected.x.min, 1e-9);
        EXPECT_NEAR(editor.GetView().x.max, expected.x.max, 1e-9);
        EXPECT_NEAR(editor.GetView().y.min, expected.y.min, 1e-9);
        EXPECT_NEAR(editor.GetView().y.max, expected.y.max, 1e-9);
    }

    MWindow window;
    MGraphEditor& editor = window.AddClient<MGraphEditor>("graph");
    const MRect& area = editor.GetGraphArea();
};

// Fills the area, takes every press and counts paintings and clicks.
struct SolidGraph : MGraph {
    explicit SolidGraph(std::uint32_t rgb) { color = MColor::FromRGB(rgb); }
    void Paint(MGraphEditor& host, MDrawer& drawer) override
    {
        ++paints;
        drawer.FillRectangle(host.GetGraphArea(), color);
    }
    bool ProcessEvent(MGraphEditor&, const MSystemEvent& event) override
    {
        clicks += event.IsPress() || event.IsDoubleClick() || event.type == MSystemEvent::RightUp;
        return event.IsPress();
    }

    int paints = 0, clicks = 0;
};

TEST_F(GraphEditor, ZoomsAndPansByMouseAndKeys)
{
    const SolidGraph& graph = editor.CreateGraph<SolidGraph>(0);
    const MPointD value
        = editor.GetTransform({ audibleLogFrequencies, { -24, 24 } }).ToValue({ area.left + 400, area.Bottom() - 75 });
    EXPECT_NEAR(std::pow(10, value.x), 2000, 1e-6);
    EXPECT_NEAR(value.y, -12, 1e-9);

    Click(At(120, 90), { .alt = true });
    ExpectView({});
    Drag(At(360, 210), { -240, 120 }, { .alt = true });
    ExpectView({ { 0.2, 0.6 }, { 0.3, 0.7 } });
    Drag(At(300, 150), { 150, 75 }, { .control = true, .alt = true });
    ExpectView({ { 0.1, 0.5 }, { 0.4, 0.8 } });
    Press(MKey::Right);
    Press(MKey::Down);
    ExpectView({ { 0.16, 0.56 }, { 0.34, 0.74 } });
    Type("1");
    ExpectView({});
    Wheel(At(150, 300), 1);
    ExpectView({ { 0.05, 0.85 }, { 0.2, 1 } });
    DoubleClick(At(150, 150), { .alt = true });
    ExpectView({});
    DoubleClick(At(150, 150), { .alt = true }, MMouseButton::Right);
    ExpectView({ { 0.05, 0.85 }, { 0.1, 0.9 } });
    editor.SetView({});
    EXPECT_EQ(graph.clicks, 0) << "a zoom gesture has edited a graph";

    for (const MKey key : { MKey('2'), MKey::Delete, MKey::Backspace })
        EXPECT_TRUE(GetSystem().OnKey(&window, MSystemEvent::KeyDown, key)) << "the host would get it too";
    editor.ShowZoomers(true, false);
    Type("2");
    ExpectView({ { 0.125, 0.875 }, {} });
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(GraphEditor, KeepsItsZoomInStateFilesAndSurvivesDamagedOnes)
{
    editor.SetView({ { 0.25, 0.5 }, { 0.1, 0.7 } });
    MXMLElement state("state");
    window.SaveState(state);
    editor.SetView({});
    window.LoadState(state);
    window.Repaint();
    ExpectView({ { 0.25, 0.5 }, { 0.1, 0.7 } });

    state.GetOrAddSubItem("graph").GetOrAddSubItem("ZoomerX").SetDoubleAttribute("mmin", 1e90);
    window.LoadState(state);
    window.Repaint();
    ExpectView({ {}, { 0.1, 0.7 } });
}

TEST_F(GraphEditor, PutsTheFirstGraphOnTopAndAsksItFirst)
{
    SolidGraph first(0x110000), overlay(0x000033);
    auto second = std::make_unique<SolidGraph>(0x002200);
    editor.AddGraph(first);
    editor.AddGraph(*second);
    Click(At(50, 50));
    EXPECT_EQ(GetPixelAt(9, 9), first.color);
    EXPECT_EQ(std::pair(first.clicks, second->clicks), std::pair(1, 0));
    second->onTop = true;
    second->Invalidate();
    EXPECT_EQ(GetPixelAt(9, 9), second->color);
    Click(At(200, 50));
    EXPECT_EQ(std::pair(first.clicks, second->clicks), std::pair(1, 1)) << "not the one that is seen";
    second.reset();
    EXPECT_EQ(GetPixelAt(9, 9), first.color);

    overlay.ownOverlay = true;
    editor.AddGraph(overlay);
    EXPECT_EQ(GetPixelAt(0, 0), overlay.color);
    EXPECT_EQ(GetPixelAt(600, 300), overlay.color);
    const int paints = first.paints;
    overlay.Invalidate();
    Settle();
    EXPECT_EQ(first.paints, paints) << "an overlay has had the others painted";
    Click(At(50, 200));
    EXPECT_EQ(first.clicks, 2);
}

TEST_F(GraphEditor, SnapsToItsGridAndKeepsReadoutsInside)
{
    EXPECT_EQ(editor.SnapX(0.33), 0.33);
    editor.axisX.renderer = MAxisRendererIntegers(0, 4);
    editor.Repaint();
    Settle();
    EXPECT_DOUBLE_EQ(editor.SnapX(0.33), 5.0 / 16);
    EXPECT_EQ(editor.SnapX(7), 1);

    editor.axisX.renderer = MAxisRendererIntegers(0, 70);
    editor.Repaint();
    Settle();
    for (int mark = 0; mark <= 70; ++mark)
        EXPECT_NEAR(editor.SnapX((mark + 0.1) / 70), mark / 70.0, 1e-9) << "only every third has a label";

    for (const MPoint mouse : { area.Position(), MPoint{ area.Right(), area.Bottom() }, MPoint{ -500, 9000 } }) {
        const MRect box = editor.PlaceReadout(mouse, { 80, 40 });
        EXPECT_TRUE(area.Contains(box) && !box.Contains(mouse));
    }
}

TEST_F(GraphEditor, ALineFollowsTheMouseUntilItIsReleasedOrLost)
{
    double exponent = std::log10(200);
    bool isDragging = false;
    MLineGraphVertical& line = editor.CreateGraph<MLineGraphVerticalLogFrequency>();
    line.getValue = [&] { return exponent; };
    line.setValue = [&](double value) { exponent = value; };
    line.onDrag = [&](bool dragging) { isDragging = dragging; };
    const auto isUsed = [&](MSystemEvent::Type type) { return GetSystem().OnKey(&window, type, MKey::Escape); };

    Drag(At(204, 50), { 100, 0 });
    EXPECT_EQ(exponent, std::log10(200));
    Drag(At(203, 50), { 197, 0 });
    EXPECT_NEAR(std::pow(10, exponent), 2000, 1e-6);
    MouseDown(At(400, 50));
    MoveTo(At(630, 50));
    EXPECT_EQ(exponent, audibleLogFrequencies.max);
    EXPECT_TRUE(isDragging);
    window.GetTopLevel().mouse.Leave();
    EXPECT_FALSE(isDragging);

    MouseDown(At(600, 50));
    MoveTo(At(300, 50));
    EXPECT_TRUE(isUsed(MSystemEvent::KeyDown) && isUsed(MSystemEvent::KeyUp)) << "the host would get it too";
    MoveTo(At(200, 50));
    MouseUp();
    EXPECT_EQ(exponent, audibleLogFrequencies.max);
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(GraphEditor, BarsArePaintedWithTheMouseAlsoWhenZoomed)
{
    std::vector<double> values(4, 0.25);
    MBarGraph& bars = editor.CreateGraph<MBarGraph>();
    bars.range = { -1, 1 };
    bars.getCount = [&] { return int(values.size()); };
    bars.getValue = [&](int bar) { return values[bar]; };
    bars.setValue = [&](int bar, double value) { values.at(bar) = value; };

    Drag(At(100, 75), { 100, 0 });
    RightClick(At(599, 10));
    Click(At(-20, 10));
    EXPECT_EQ(values, (std::vector{ -0.5, -0.5, 0.25, 0.0 }));
    editor.SetView({ { 0.5, 1 }, { 0.5, 1 } });
    Click(At(10, 225));
    EXPECT_EQ(values[2], 0.75);
    EXPECT_NE(GetPixelAt(13, 222), GetPixelAt(13, 228)) << "the bar doesn't end where it was clicked";

    values.assign(1000, 0);
    Click(At(10, 225));
    EXPECT_EQ(values, std::vector<double>(1000, 0)) << "bars that can't be seen were edited";
}

TEST_F(GraphEditor, ACurveShowsNothingOfValuesThatAreNoNumbers)
{
    struct Curve : MFunctionGraph {
        void ComputeValues(const MGraphTransform&, std::span<double> values) override
        {
            std::ranges::fill(values, value);
        }
        double value = 0;
    };
    Curve& curve = editor.CreateGraph<Curve>();
    const MBitmap flat = TakePicture(editor);
    for (const double value : { double(NAN), double(INFINITY), -double(INFINITY), 0.0 }) {
        curve.value = value;
        curve.Invalidate();
        EXPECT_EQ(std::ranges::equal(TakePicture(editor).GetPixels(), flat.GetPixels()), !(value > 0)) << value;
    }
}

TEST_F(GraphEditor, AWaveformFollowsTheZoom)
{
    const MColor blank = GetPixelAt(452, 225);
    std::vector<float> step(5000, 0.5f);
    std::fill(step.begin() + 2500, step.end(), -0.5f);
    editor.CreateGraph<MAudioImageGraph>().SetSource({ step });
    EXPECT_NE(GetPixelAt(152, 225), blank);
    EXPECT_EQ(GetPixelAt(452, 225), blank);
    editor.SetView({ { 0, 0.01 }, {} });
    EXPECT_NE(GetPixelAt(452, 225), blank);
}

TEST(Waveform, ShowsBothChannelsWhereTheyOverlap)
{
    std::vector<float> loud(64), quiet(64);
    for (int i = 0; i < 64; ++i) {
        loud[i] = i % 2 ? 1.f : -1.f;
        quiet[i] = loud[i] / 2;
    }
    for (const bool isVertical : { false, true }) {
        MBitmap bitmap({ 21, 21 });
        bitmap.Fill(MColor::FromARGB(0x00FFFFFF));
        RenderWaveformImage({ quiet, loud }, bitmap,
            { .isVertical = isVertical,
                .evenChannels = MColor::FromRGB(0x0000FF),
                .oddChannels = MColor::FromRGB(0xFF0000) });
        EXPECT_GT(bitmap.At(2, 2).red, 200);
        EXPECT_LT(bitmap.At(10, 10).red, 40);
        EXPECT_NEAR(bitmap.At(10, 10).alpha, 240, 2);
    }
}

} // namespace
