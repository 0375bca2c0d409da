/*
 * Drags the shape editors and presses Escape, which must bring back the value from before the
 * drag, or the loaded one if a load came in between. All editors share one window except the step
 * sequencer, which has its own. A popup that closes on a click elsewhere must use up that click,
 * so the value changes only with the next one.
 */
#include "dsp/generator/SignalGeneratorSettings.h"
#include "editors/shapes/MVector2DEditor.h"
#include "editors/shapes/color/MColorEditor.h"
#include "editors/shapes/envelope/MStepSequencerEditor.h"
#include "editors/shapes/generator/MSignalGeneratorEditor.h"
#include "gui/values/MValueButton.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tests/editors/shapes/MShapesTest.h"

using TakeBack = MShapesTest<MSignalGenerator>;

TEST_F(TakeBack, EscapeRestoresWhatADragHasChangedButNothingFromBeforeALoad)
{
    const auto color = MLive<MColor>::Local(MColor::FromRGB(0x123457)); // HSV only comes near it
    const auto steps = MLive<MStepSequence>::Local();
    MPointD vector = { 1, 0 };
    GetSystem().workAreas = { { 0, 0, 1920, 1200 } };
    window.AddLayout<MLayoutTop>().Add<MColorEditor>("color", color);
    window.AddLayout<MLayoutTop>().Add<MVector2DEditor>("vector", &vector);
    window.AddLayout<MLayoutTop>().Add<MValueButton>("button", live[SignalGeneratorSettings::phase]);
    window.AddClient<MSignalGeneratorEditor>("generator", live, MSignalGeneratorEditor::Setup{});
    Open(window);

    // Takes whatever `*` can read, so a live value and a plain pointer go through the same steps.
    const auto drag = [&](const char* name, const auto& value) {
        const auto before = *value;
        MouseDown(Find(name));
        MoveBy({ 20, 20 });
        const auto changed = *value;
        EXPECT_FALSE(changed == before) << name;
        Press(MKey::Escape);
        // After Escape the button is still down, so this movement and the release show that the
        // drag has really ended.
        MoveBy({ 20, 20 });
        MouseUp();
        EXPECT_TRUE(*value == before) << name;

        // A plain pointer has no Set, so the vector skips the part with the load.
        if constexpr (requires { value.Set(changed); }) {
            MouseDown(Find(name));
            // Stands in for a load during the drag: the windows take in the value first and are
            // then told of the load. From here on Escape may only go back to this value, not to
            // the one before the press.
            value.Set(changed);
            MTopLevel& shown = Find(name).GetTopLevel();
            shown.ActualiseWindowTree();
            shown.NoteLoad();
            MoveBy({ -20, 20 });
            EXPECT_FALSE(*value == changed) << name;
            Press(MKey::Escape);
            MouseUp();
            EXPECT_TRUE(*value == changed) << name;
        }
    };
    drag("field", color);
    drag("vector", &vector);
    drag("button", live);
    drag("Viewer", live);
    Click(Find("HarmonicsButton"));
    drag("Magnitudes", live);
    // Escape was meant for the drags and must not have closed the window as well.
    EXPECT_TRUE(window.GetTopLevel().IsOpen());

    MStepSequencerEditor editor("steps", {}, steps);
    Open(editor);
    drag("graph", steps);
    EXPECT_TRUE(editor.GetTopLevel().IsOpen());
}

TEST_F(TakeBack, IsNotNeededAfterAClickThatClosesAWindow)
{
    const auto color = MLive<MColor>::Local(MColor::FromRGB(0x123457));
    const auto steps = MLive<MStepSequence>::Local();
    window.AddClient<MColorEditor>("color", color);
    MStepSequencerEditor editor("steps", {}, steps);
    MWindow popup("", { .closeOnDeactivate = true });
    const auto click = [&](MControl& shown, const char* name, const auto& value) {
        Open(shown);
        popup.ShowModeless(&shown);
        popup.GetTopLevel().SetPosition({});
        const auto before = *value;
        // This click deactivates the popup and so closes it; the same click again must then change
        // the value.
        Click(Find(name));
        EXPECT_FALSE(popup.GetTopLevel().IsVisible());
        EXPECT_TRUE(*value == before) << name;
        Click(Find(name));
        EXPECT_FALSE(*value == before) << name;
    };
    click(window, "field", color);
    click(editor, "graph", steps);
}
