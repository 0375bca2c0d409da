/*
 * Draws the editors of colours and of envelope curves together with the windows that they open,
 * spread over one large screen. ShapesScene places windows and fills their preset lists; the
 * drawing functions then use the mouse as a user would. Where a click opens a modal window, the
 * steps inside it are registered with InModalLoop beforehand, since the click returns only when
 * that window closes. Pictures taken in such a loop are kept in the scene until then.
 */
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/MVector2DEditor.h"
#include "editors/shapes/color/MColorMapEditor.h"
#include "editors/shapes/envelope/MEnvelopeEditor.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"

#include <cmath>

// The editors of colours, curves and steps, each with what it opens.
namespace {

struct ShapesScene : MEditorScene {
    explicit ShapesScene(double scale)
        : MEditorScene(scale)
    {
        MCaptionPanel::Install(GetWindows());
    }

    // The window must already be open, and the position is given for 100 %.
    void Place(MControl& window, MPoint designed)
    {
        window.GetTopLevel().SetPosition({ window.ScaleX(designed.x), window.ScaleY(designed.y) });
        Settle();
    }

    // Stores the present settings, and then others, as presets, and opens their window.
    void ShowPresets(MControl& owner, MPoint designed, const std::function<void()>& change)
    {
        // The owner must already have a preset bar; at throws if it has none.
        MPresetUI& presets = *owner.GetOwnedObjects<MPresetUI>().at(0);
        // The change also runs after the second preset is stored, so the editor ends one step
        // beyond it. In DrawColors the red of colour 2 is 39 in the first preset, 99 in the second
        // and 159 on the screen.
        for (int i = 0; i < 2; ++i) {
            presets.GetManager().AddPreset(presets.GetManager().library.Read(), {});
            change();
            Settle();
        }
        presets.OpenPresetWindow();
        // The window opened last is at the back of the list.
        Place(*GetWindows().GetWindows().back(), designed);
    }

    MBitmap picture;
};

MBitmap DrawColors(double scale)
{
    ShapesScene scene(scale);
    const auto colors = MLive<MValueToColor>::Local({ MColor::FromARGB(0), MColor::FromARGB(0x80000000),
        MColor::FromARGB(0xC02779C4), MColor::FromRGB(0x00FF00), MColor::FromRGB(0xFF0000) });
    MWindow window({}, { .title = "Colours", .size = { 560, 1 } });
    window.AddLayout<MLayoutRight>().Add<MVector2DEditor>("vector").SetVector({ 3, -4 });
    MPanel& panel = window.AddClient<MPanel>("Sonogram", "Sonogram settings");
    panel.AddClient<MColorMapEditor>("Colors", colors).CreatePresetBar(panel);
    scene.Open(window);
    scene.Place(window, { 20, 20 });

    // Runs during the click on 2 at the end, which opens 2Editor. The picture has to be taken
    // before the dialog is closed.
    scene.InModalLoop([&] {
        MControl& dialog = scene.Find("2Editor");
        scene.Place(dialog, { 20, 180 });
        scene.ShowPresets(dialog, { 640, 20 }, [&] { colors.Change([](MValueToColor& all) { all[2].red += 60; }); });
        scene.picture = scene.TakePicture();
        dialog.GetTopLevel().Close();
    });
    scene.Click(scene.Find("2"));
    return scene.picture;
}

MEnvelope MakeVariedCurve()
{
    using Point = MEnvelope::Point;
    using enum MEnvelopeGraphType;
    MEnvelope curve;
    curve.AddEndPoints(0, 1);
    curve.points.front().c = 0.7;
    // Goes between the two end points, in rising order of x, so the new points have the indexes 1
    // to 4.
    curve.points.insert(curve.points.begin() + 1,
        { { .x = 0.25, .y = 0.7, .smoothX1 = 0.6, .smoothX2 = 0.6 },
            { .x = 0.45, .y = 0.3, .flags = Point::Selected, .c = 0.2, .type = Stairs },
            { .x = 0.65, .y = 0.6, .flags = Point::Locked, .c = -0.15, .type = Sines },
            { .x = 0.82, .y = 0.2, .cx = 0.7, .c = -0.6, .type = Free } });
    return curve;
}

MBitmap DrawCurve(double scale)
{
    ShapesScene scene(scale);
    const auto curve = MLive<MEnvelope>::Local(MakeVariedCurve());
    MEnvelopeEditor editor({}, { .title = "Shape", .size = { 560, 400 } }, curve);
    scene.Open(editor);
    scene.Place(editor, { 20, 20 });
    scene.ShowPresets(editor, { 600, 20 }, [&] { curve.Change([](MEnvelope& edited) { edited.points[1].y += 0.1; }); });
    // Hits the point at x 0.25 exactly: ShowPresets has raised it twice by 0.1, from 0.7 to 0.9.
    // The button stays down, so the picture shows the point in the middle of a drag.
    scene.MouseDown({ editor.graphEditor, editor.graph.GetTransform().ToWholePixel({ 0.25, 0.9 }) });
    scene.MoveBy({ 4, 10 });
    return scene.TakePicture();
}

MBitmap DrawCurveMenu(double scale)
{
    ShapesScene scene(scale);
    MEnvelopeEditor editor({}, { .title = "Shape" }, MLive<MEnvelope>::Local(MakeVariedCurve()));
    scene.Open(editor);
    scene.Place(editor, { 20, 20 });
    scene.Click({ editor.graphEditor, editor.graph.GetTransform().ToWholePixel({ 0.6, 0.95 }) });
    // Two loops, one inside the other: the right click below opens the menu and runs the outer
    // steps, and the click on StepSequencer opens the step editor and runs the inner ones. Each is
    // registered before its click.
    scene.InModalLoop([&] {
        scene.Place(scene.Find("EnvelopeMenu"), { 420, 20 });
        scene.InModalLoop([&] {
            scene.Place(scene.Find("EnvelopeStepSequencerEditor"), { 20, 340 });
            auto& bars = scene.Find<MGraphEditor>("graph");
            // Clicks the middle of the first seven of eight steps, at x 0.0625 to 0.8125. The
            // heights follow a sine and stay within 0.1 and 0.9.
            for (int step = 0; step < 7; ++step)
                scene.Click(
                    { bars, bars.GetTransform().ToWholePixel({ (step + 0.5) / 8, 0.5 + 0.4 * std::sin(step) }) });
            scene.Click(scene.Find("okbutton"));
        });
        scene.Click(scene.Find("StepSequencer"));
    });
    const MMemoryDesktop::Spot empty(editor.graphEditor, editor.graph.GetTransform().ToWholePixel({ 0.6, 0.95 }));
    scene.RightClick(empty);

    // The second round opens the same menu and step editor after the first has confirmed its
    // steps. It takes the picture with both open and changes no step.
    scene.InModalLoop([&] {
        MControl& menu = scene.Find("EnvelopeMenu");
        scene.Place(menu, { 420, 20 });
        scene.InModalLoop([&] {
            scene.Place(scene.Find("EnvelopeStepSequencerEditor"), { 20, 340 });
            scene.picture = scene.TakePicture();
            menu.GetTopLevel().Close();
        });
        scene.Click(scene.Find("StepSequencer"));
    });
    scene.RightClick(empty);
    return scene.picture;
}

const MPicture shapePictures[] = {
    { "colors-100", [] { return DrawColors(1); } },
    { "colors-200", [] { return DrawColors(2); } },
    { "curve-100", [] { return DrawCurve(1); } },
    { "curve-200", [] { return DrawCurve(2); } },
    { "curve-menu-100", [] { return DrawCurveMenu(1); } },
    { "curve-menu-200", [] { return DrawCurveMenu(2); } },
};

} // namespace
