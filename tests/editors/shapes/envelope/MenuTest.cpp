/*
 * Drives the envelope editor's context menu, its presets, its window and the step sequencer with
 * simulated mouse and key input, then compares the edited record with what a user should get.
 * Anything that opens a modal window needs its steps registered first, because the opening click
 * returns only after those steps have closed the window. The menu tests click spots on the level
 * curve with four points, and the place of the click decides which points the menu acts on.
 * Changes reach the record while a window is still open, so cancelling has to put the earlier
 * value back.
 */
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/envelope/MEnvelopeEditor.h"
#include "editors/shapes/envelope/MStepSequencerEditor.h"
#include "editors/shapes/envelope/PaintEnvelope.h"
#include "gui/controls/MCheckBox.h"
#include "gui/values/MSelector.h"
#include "tests/editors/shapes/envelope/MEnvelopeTest.h"

namespace {

using EnvelopeMenu = MEnvelopeTest;

TEST_F(EnvelopeMenu, IsForWhatWasClicked)
{
    struct Case {
        Spot spot;
        const char* title;
        bool offersInsertion;
    };
    for (const Case& c : { Case{ At(0.3, 0.5), "Point properties", false },
             Case{ At(0.45, 0.5), "Point properties", true }, Case{ At(0.38, 0.5), "Properties of 2 points", true },
             Case{ At(0.5, 0.9), "Properties of all points", true } })
        InMenu(c.spot, [&] {
            EXPECT_EQ(Find("EnvelopeMenu").GetCaption(), c.title);
            EXPECT_EQ(Find("EnvelopeMenu").FindControl("Insert") != nullptr, c.offersInsertion) << c.title;
            EXPECT_TRUE(Find("EnvelopeMenu").HasHelp());
            Click(Find("okbutton"));
        });
}

TEST_F(EnvelopeMenu, ChangesItsTargetsAtOnce)
{
    // The click at 0.38 targets the points at 0.3 and 0.6, which are points[1] and points[2]. So
    // points[2] has to take the new type while points[0] keeps its own.
    InMenu(At(0.38, 0.5), [&] {
        auto& types = Find<MSelector>("Value");
        Click({ types, types.GetCellRectangle(9).Center() });
        EXPECT_EQ(record.points[2].type, MEnvelopeGraphType::Saw);
        EXPECT_EQ(record.points[0].type, MEnvelopeGraphType::Quartic);
        // A second modal loop inside the menu's own: these keys go to the list that the click on
        // "Menu" below opens. End goes to its last entry, which sets 16 units, and Enter takes it.
        InModalLoop([&] {
            for (const MKey key : { MKey::End, MKey::Enter })
                Press(key);
        });
        Click(*Find("SnaptogridY").FindControl("Menu"));
        EXPECT_EQ(record.overrideUnitsY, 16);
        EXPECT_EQ(record.snapToGridY, 0);
        // Clearing removes the two targets and also ends the menu, as no other button is pressed
        // here. The points at 0 and 1 remain, which is why one insertion at 0.5 then gives 0, 0.5
        // and 1.
        Click(Find("Clear"));
    });
    InMenu(At(0.5, 0.9), [&] { Click(Find("Insert")); });
    EXPECT_THAT(Collect(record), AreNear({ 0, 0.5, 1 }, pixel));
}

TEST_F(EnvelopeMenu, FollowsALoad)
{
    // The menu opens for the segment between the points at 0.6 and 1, the third and fourth. The
    // curve loaded beneath it has two points, so Randomize and Clear must find nothing to act on,
    // while the check box must show the loaded drawing mode.
    InMenu(At(0.9, 0.5), [&] {
        MEnvelope loaded = MakeCurve({ 0, 1 });
        loaded.drawingMode = 1;
        Load(loaded);
        EXPECT_TRUE(Find<MCheckBox>("DrawingMode").IsChecked());
        Click(Find("Randomize"));
        Click(Find("Clear"));
        EXPECT_EQ(record, loaded) << "its targets are gone";
    });
}

TEST_F(EnvelopeMenu, OutlivesItsGraph)
{
    // Deleting the children destroys the control that opened the menu, so the menu may not reach
    // back into it. Insert still has to edit the record, taking it from 4 points to 5. The
    // fixture's control reference is dangling from here on.
    InMenu(At(0.5, 0.9), [&] {
        window.DeleteChildren();
        Click(Find("Insert"));
    });
    EXPECT_EQ(record.points.size(), 5u);
}

TEST_F(EnvelopeMenu, TheStepSequencerMakesStairsAndClearingThemLeavesEnds)
{
    // Paints one bar and leaves the sequencer by the given button. The steps must be registered
    // before the click on "StepSequencer", which doesn't return until they have closed the window.
    const auto paintStep = [&](const char* button) {
        InModalLoop([&, button] {
            auto& bars = Find<MGraphEditor>("graph");
            EXPECT_EQ(bars.axisY.range, (MGraphRange{ 0, 1 }));
            Click({ bars, bars.GetTransform().ToWholePixel({ 0.3, 0.75 }) });
            Click(Find(button));
        });
        Click(Find("StepSequencer"));
    };
    InMenu(At(0.5, 0.9), [&] {
        // Cancelling comes first and must leave the four points alone. The menu is then still
        // open, since the second call finds its button there again.
        paintStep("cancelbutton");
        EXPECT_EQ(record.points.size(), 4u);
        paintStep("okbutton");
    });
    EXPECT_EQ(record.points.size(), 8u);
    // With eight steps each is 0.125 wide, so the click at 0.3 paints the third, from 0.25 to
    // 0.375. The places lie just outside and just inside both edges, to show that the stairs are
    // steep and that the other steps stay at 0.
    for (const double x : { 0.24, 0.26, 0.37, 0.38, 1.0 })
        EXPECT_NEAR(record.EvaluateAt(x), x > 0.25 && x < 0.375 ? 0.75 : 0, 0.01) << x;

    InMenu(At(0.5, 0.9), [&] { Click(Find("Clear")); });
    EXPECT_THAT(Heights(), AreNear({ 0, 1 }));
}

using EnvelopePresets = MEnvelopeTest;

TEST_F(EnvelopePresets, BringACurveBackAndAreListedOnlyForTheirRanges)
{
    MPresetManager& manager = control.GetOwnedObjects<MPresetUI>().at(0)->GetManager();
    const MEnvelope stored = record;
    // The preset holds the four-point curve, so the two-point curve loaded next makes the return
    // to the stored one visible.
    const MPreset preset = manager.AddPreset(manager.library.Read(), {}).value();
    Load(MakeCurve({ 0, 1 }));
    manager.LoadPresetByOffset(1);
    EXPECT_EQ(record, stored);

    // One preview object is asked before and after the lower end of the range moves to -1. It has
    // to judge by the curve's present range, not by the one it had when the preview was made.
    const MPresetPreview preview = MakePresetPreview(control.graph.edited);
    EXPECT_TRUE(preview.MakePresetContent(preset));
    record.minY = -1;
    Load(record);
    EXPECT_FALSE(preview.MakePresetContent(preset));
}

using EnvelopeWindow = MShapesTest<MEnvelope>;

TEST_F(EnvelopeWindow, CancelRestoresTheCurve)
{
    Load(MakeCurve({ 0, 0.5, 1 }));
    const MEnvelope before = record;
    MEnvelopeEditor editor("editor", {}, live);
    Open(editor);
    Drag({ editor.graphEditor, editor.graph.GetTransform().ToWholePixel({ 0.5, 0.5 }) }, { 20, 20 });
    // Shows that the drag reached the record at once. Without this, the comparison after the
    // cancel would also pass if nothing had been dragged.
    EXPECT_NE(record, before);
    Click(Find("cancelbutton"));
    EXPECT_EQ(record, before);
    EXPECT_FALSE(editor.GetTopLevel().IsOpen());
}

using StepSequencer = MShapesTest<MStepSequence>;

TEST_F(StepSequencer, GivesPaintedStepsTheChosenShapeUntilCancelled)
{
    const MStepShapes shapes
        = { [](int, double position) { return position; }, [](const MStepSequence&, std::span<float>) {} };
    MStepSequencerEditor editor("steps", {}, live, { .shapes = shapes });
    Open(editor);
    auto& bars = Find<MGraphEditor>("graph");
    // The type button acts as a switch: pressed, it gives type 12 to steps painted afterwards, and
    // pressed again it stops doing so. The click at 0.3 falls in step 2 (0.3 * 8 = 2.4) and the
    // one at 0.45 in step 3 (3.6). The top of the graph stores 1 and the bottom -1.
    Click(Find("Type12"));
    Click({ bars, bars.GetTransform().ToWholePixel({ 0.3, 1 }) });
    Click(Find("Type12"));
    Click({ bars, bars.GetTransform().ToWholePixel({ 0.45, 0 }) });
    EXPECT_THAT(std::vector(record.values.begin(), record.values.begin() + 4), testing::ElementsAre(0, 0, 1, -1));
    EXPECT_THAT(std::vector(record.types.begin(), record.types.begin() + 4), testing::ElementsAre(0, 0, 12, 0));

    // Random values may fill just the eight steps in use: index 7 changes and index 8, the first
    // unused one, stays 0.
    Click(Find("RandomValues"));
    EXPECT_NE(record.values[7], 0);
    EXPECT_EQ(record.values[8], 0);
    Click(Find("Count"));
    Click(Find("cancelbutton"));
    EXPECT_EQ(record, MStepSequence());
}

TEST_F(StepSequencer, BringsAHostilePresetIntoRange)
{
    MStepSequencerEditor editor("steps", {}, live);
    MPresetManager& manager = editor.GetOwnedObjects<MPresetUI>().at(0)->GetManager();
    MXMLElement contents("preset");
    // The count exceeds a signed 32-bit integer and the item is far above the range, so both must
    // be limited while they are read, to 32 steps and a height of 1. The editor is never opened,
    // so this has to work without a window.
    contents.SetAttribute("Count", "4000000000");
    contents.SetAttribute("Item0", "1e300");
    manager.LoadPreset(manager.library.Add(manager.library.Read(), contents));
    EXPECT_EQ(record.count, 32);
    EXPECT_EQ(record.values[0], 1);
}

} // namespace
