/*
 * Draws the signal generator's editor together with the windows and menus it opens, the spectra of
 * the built-in shapes, and a parameter panel made of curves. Most pictures prepare a generator,
 * put it in a GeneratorScene, click through to a second window and take both side by side. Where
 * randomness plays a part, a fixed seed is set first, so that the pictures can be repeated.
 */
#include "core/Decibels.h"
#include "core/SharedRandom.h"
#include "editors/plugin/parameters/MPluginParameters.h"
#include "editors/shapes/generator/MSignalGeneratorEditor.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MBarGraph.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/window/MWindow.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"
#include "tools/session/MCurvesEffect.h"
#include "values/descriptions/SignalGeneratorShapes.h"

#include <cmath>

// The editor of a signal generator with all that it opens, and an effect whose parameters are curves.
namespace {

// The window is a member declared before the editor, because the editor is created inside it while
// the members are initialised. The constructor leaves the window open and settled at a fixed
// place.
struct GeneratorScene : MEditorScene {
    GeneratorScene(double scale, const MSignalGenerator& generator)
        : MEditorScene(scale)
        , editor(window.AddClient<MSignalGeneratorEditor>(
              "editor", MLive<MSignalGenerator>::Local(generator), MSignalGeneratorEditor::Setup{}))
    {
        editor.SetCaption("Oscillator");
        Open(window);
        window.GetTopLevel().SetPosition({ 20, 20 });
        Settle();
    }

    // With the newest window beside the editor.
    MBitmap TakeBoth()
    {
        // The last window in the list is taken as the newest, so this has to be called right after
        // the one of interest has opened. The gap is 20, as the editor itself starts at 20.
        GetWindows().GetWindows().back()->GetTopLevel().SetPosition({ window.GetSize().width + 40, 20 });
        Settle();
        return TakePicture();
    }

    MWindow window{ {}, { .title = "Signal generator", .size = { 520, 380 } } };
    MSignalGeneratorEditor& editor;
};

MSignalGenerator MakeBentShape()
{
    MSignalGenerator generator;
    generator.shapePosition = 5.4;
    generator.stepDepth = 0.4;
    generator.operations
        = { .skew = 0.3, .harmonicAmounts = { 0, 0.2 }, .isTransformEnabled = true, .smoothness = 0.2 };
    return generator;
}

MBitmap DrawAdvanced(double scale)
{
    GeneratorScene scene(scale, MakeBentShape());
    scene.Click(scene.Find("Advanced"));
    return scene.TakeBoth();
}

MBitmap DrawTypeMenu(double scale)
{
    GeneratorScene scene(scale, {});
    MBitmap picture;
    // The menu runs its own loop inside RightClick, so these steps are registered first. Escape
    // closes the menu and lets RightClick return.
    scene.InModalLoop([&] {
        picture = scene.TakeBoth();
        scene.Press(MKey::Escape);
    });
    scene.RightClick(scene.Find("Viewer"));
    return picture;
}

MBitmap DrawSteps(double scale)
{
    // Comes before the clicks on the random buttons, which would otherwise give a different
    // picture in each run.
    SharedRandom::Seed(1);
    MSignalGenerator generator;
    generator.stepDepth = 1;
    GeneratorScene scene(scale, generator);
    // Searches from the end and stops at the first match, so the last edit button is clicked. It
    // walks over a copy of the list, since a click can change the controls themselves.
    for (MControl* control :
        std::vector(scene.Find("Trackers").GetSubcontrols().rbegin(), scene.Find("Trackers").GetSubcontrols().rend()))
        if (control->GetName() == "edit") {
            scene.Click(*control);
            break;
        }
    // The order counts: each button works on what the ones before it have left.
    for (const char* button : { "RandomValues", "RandomShapes", "Type6" })
        scene.Click(scene.Find(button));
    return scene.TakeBoth();
}

MBitmap DrawHarmonics(double scale)
{
    // A plucked tone of nine harmonics with a period of about 201 samples. Harmonic n starts at
    // 0.5 / n and fades n times as fast as the first, which has fallen to 1/e after 30000 samples,
    // so the sound grows duller with time.
    std::vector<float> tone(44100);
    for (int i = 0; i < std::ssize(tone); ++i)
        for (int number = 1; number <= 9; ++number)
            tone[i]
                += static_cast<float>(0.5 / number * std::exp(-i * number / 30000.0) * std::sin(0.0313 * i * number));
    MSignalGenerator generator;
    generator.sample = std::make_shared<MAudioFileInfo>(MAudioFileInfo{ .channels = { tone } });
    generator.harmonicsGenerator = { .seed = 1, .sampleRatio = 0.7 };
    // Called when the sample and the settings of the harmonics are in place, and before the scene
    // receives the generator.
    generator.AnalyzeSample();
    GeneratorScene scene(scale, generator);
    scene.Click(scene.Find("Generator"));
    return scene.TakeBoth();
}

// The first 48 harmonics of each built-in shape.
MBitmap DrawShapeSpectra()
{
    MEditorScene scene;
    MWindow window({}, { .title = "Spectra of the shapes" });
    MLayout& grid = window.AddLayout<MLayoutGrid>(4);
    // The last shape is included, so the caption table needs an entry for it too.
    for (int shape = 0; shape <= lastSignalGeneratorShape; ++shape) {
        MWave spectrum = GetSignalShape(shape);
        // Transforms in place: from here on the array holds pairs of real and imaginary parts
        // instead of the wave.
        MRealFFT(waveLength).Forward(spectrum.data());
        MGraphEditor& graph = grid.Add<MGraphEditor>();
        graph.SetCaption(signalGeneratorShapes[shape], MCaptionType::Small);
        graph.ShowZoomers(false, false);
        graph.layout.minimalClientSize = { 300, 150 };
        graph.axisX.renderer = MAxisRendererIntegers(0, 48, 8);
        graph.axisY.renderer = MAxisRendererIntegers(-80, 10, 10, " dB");
        MBarGraph& bars = graph.CreateGraph<MBarGraph>();
        bars.range = { -80, 10 };
        bars.resetValue = -80;
        bars.getCount = [] { return 48; };
        // The spectrum is captured by value, as the bars are drawn after this turn of the loop has
        // ended.
        bars.getValue = [spectrum](int k) {
            // Bar 0 reads elements 2 and 3, the first harmonic, and so skips the pair at the
            // start. Dividing by half the wave length turns the sum into an amplitude. The addend
            // avoids the logarithm of 0, and the floor of -80 is the bottom of the axis.
            return std::max(
                -80.0, ToDecibels(1e-9 + 2.0 * std::hypot(spectrum[2 * k + 2], spectrum[2 * k + 3]) / waveLength));
        };
    }
    scene.Open(window);
    return scene.TakePicture();
}

MBitmap DrawCurvesEffect(MEditorMode mode)
{
    MEditorScene scene;
    // Declared before the window, so that it outlives the panel built on it.
    MCurvesEffect effect;
    effect.oscillator.Change([](MSignalGenerator& edited) {
        edited.mode = MSignalGeneratorMode::Harmonics;
        edited.harmonicsGenerator.seed = 1;
        // Mode and seed have to be set by now, as the harmonics are made from the settings at this
        // moment.
        edited.GenerateHarmonics();
    });
    MWindow window({}, { .title = "Curves effect", .size = { 1000, 760 } });
    window.GetTopLevel().options.editorMode = mode;
    window.AddClient<MPluginParameters>("panel", MPluginParameters::Setup{}).BuildContainer(&effect);
    scene.Open(window);
    return scene.TakePicture();
}

// The spectra have neither scale nor mode, so that function is entered directly, without a lambda
// round it.
const MPicture generatorPictures[] = {
    { "generator-advanced-100", [] { return DrawAdvanced(1); } },
    { "generator-advanced-200", [] { return DrawAdvanced(2); } },
    { "generator-menu-100", [] { return DrawTypeMenu(1); } },
    { "generator-menu-200", [] { return DrawTypeMenu(2); } },
    { "generator-steps-100", [] { return DrawSteps(1); } },
    { "generator-steps-200", [] { return DrawSteps(2); } },
    { "generator-harmonics-100", [] { return DrawHarmonics(1); } },
    { "generator-harmonics-200", [] { return DrawHarmonics(2); } },
    { "generator-spectra", DrawShapeSpectra },
    { "generator-effect-knobs", [] { return DrawCurvesEffect(MEditorMode::Knobs); } },
    { "generator-effect-buttons", [] { return DrawCurvesEffect(MEditorMode::Buttons); } },
};

} // namespace
