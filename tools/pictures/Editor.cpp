// The product's editor as a whole, with music running.
#include "editors/equalizer/EqShapeGraph.h"
#include "editors/plugin/parameters/MPluginParameters.h"
#include "gui/graphs/MGraphEditor.h"
#include "plugin/MUserPreferences.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"
#include "tools/session/MSampleEffect.h"
#include "values/descriptions/BandWidth.h"

namespace {

// Settings that a mixing engineer might have made.
void SetUpMix(MEditorSession& session)
{
    // Band numbers count from 0. Frequencies are stored as the logarithm to base 10, so 75 Hz
    // becomes about 1.875, and the width is derived from the more familiar Q.
    session.effect.GetEqualizer().Change([](MEqualizerBase& model) {
        using ValtrixProcessorFilters::FilterType;
        const auto set = [&](int index, FilterType type, double hertz, double gain, double q) {
            BandPoint& band = model.bands[index];
            band.isEnabled = true;
            band.type = type;
            band.frequency = std::log10(hertz);
            band.gain = gain;
            band.width = GetWidthFromQ(q);
        };
        set(0, FilterType::LowShelf, 75, 5, 0.8);
        set(1, FilterType::Peak, 300, -5.5, 1.4);
        set(3, FilterType::Peak, 2600, 6.1, 1.1);
        set(4, FilterType::HighShelf, 9000, 3, 0.7);
        // Band 2 is switched off on purpose between the others, and band 3 gets dynamics on top of
        // its gain.
        model.bands[2].isEnabled = false;
        model.bands[3].dynamics.depth = -6;
    });
    // This parameter is logarithmic as well: 30 Hz is passed as about 1.477.
    session.effect.GetParameterValue(EffectParameters::HighPass)->SetValue(std::log10(30));
    session.effect.GetParameterValue(EffectParameters::OutputGain)->SetValue(-1.5);
    session.effect.GetParameterValue(EffectParameters::SoftSaturation)->SetValue(0.12);
    session.effect.analyzer.GetLiveSettings().Change([](MAnalyzerSettings& settings) { settings.isEnabled = true; });
}

// Turns a frequency and a level into a spot of the graph by way of the graph's present transform.
// A spot is valid only until the graph is zoomed or resized, so it is worked out anew for each
// mouse step.
MMemoryDesktop::Spot InEqualizerGraph(MEditorScene& scene, double hertz, double decibels)
{
    const auto& graph = scene.Find<MGraphEditor>("Graph");
    return { graph, graph.GetTransform(equalizerRanges).ToWholePixel({ std::log10(hertz), decibels }) };
}

// An empty size is the least one.
MBitmap DrawEditor(MEditorMode mode, MSize size, double scale = 1)
{
    MEditorScene scene(scale);
    // Mode and mix are set before the editor opens, so it is built with them.
    MUserPreferences::SetEditorMode(mode);
    SetUpMix(scene.session);
    // The size is given for scale 1, and the style of the scene converts it.
    MControl& editor = scene.session.OpenEditor(scene.GetWindows().GetStyle().Resize(size));
    scene.session.Play(800);
    return scene.TakePicture(editor);
}

const MPicture editorKnobs("editor-knobs", [] { return DrawEditor(MEditorMode::Knobs, { 880, 760 }); });
const MPicture editorKnobsLeast("editor-knobs-least", [] { return DrawEditor(MEditorMode::Knobs, {}); });
const MPicture editorKnobsLarge("editor-knobs-200", [] { return DrawEditor(MEditorMode::Knobs, { 880, 760 }, 2); });
const MPicture editorSliders("editor-sliders", [] { return DrawEditor(MEditorMode::Sliders, { 880, 760 }); });
const MPicture editorSlidersLeast("editor-sliders-least", [] { return DrawEditor(MEditorMode::Sliders, {}); });
const MPicture editorButtons("editor-buttons", [] { return DrawEditor(MEditorMode::Buttons, { 880, 760 }); });
const MPicture editorButtonsLeast("editor-buttons-least-200", [] { return DrawEditor(MEditorMode::Buttons, {}, 2); });

// No mix is set up here: this is the editor with the effect's initial settings.
const MPicture editorFresh("editor-fresh", [] {
    MEditorScene scene;
    MControl& editor = scene.session.OpenEditor();
    scene.session.Play(200);
    return scene.TakePicture(editor);
});

// The graph while a band is dragged, while the user listens, with two channels, and zoomed.
const MPicture editorGestures("editor-gestures", [] {
    MEditorScene scene;
    SetUpMix(scene.session);
    scene.session.OpenEditor({ 760, 640 });
    auto& graph = scene.Find<MGraphEditor>("Graph");
    const MSize size = graph.GetSize();
    // Room for six pictures in two columns and three rows, one for each call of shoot.
    MBitmap sheet({ 2 * size.width, 3 * size.height });
    // The lambda keeps its own count, hence mutable. Count 3 gives column 1 and row 1, the right
    // one in the middle row.
    auto shoot = [&, count = 0]() mutable {
        scene.session.Play(200);
        const MPoint corner{ count % 2 * size.width, count / 2 * size.height };
        sheet.CopyRectFrom(MRect::At(corner, size), scene.TakePicture(graph), {});
        ++count;
    };

    // This is the point of band 1 as SetUpMix left it, so the press takes hold of that band. The
    // spot has to follow any change to the mix.
    scene.MouseDown(InEqualizerGraph(scene, 300, -5.5));
    scene.MoveTo(InEqualizerGraph(scene, 500, -14));
    shoot();
    scene.MoveTo(InEqualizerGraph(scene, 1000, 30));
    shoot();
    // The drag ends here, so the later pictures show this band at about -9 dB instead of -5.5.
    scene.MoveTo(InEqualizerGraph(scene, 300, -9));
    scene.MouseUp();
    // Presses at 2 dB, below the 6.1 dB gain of band 3 at the same frequency, and then drags down
    // by pixels rather than by values.
    scene.MouseDown(InEqualizerGraph(scene, 2600, 2));
    scene.MoveBy({ 0, 30 });
    shoot();
    scene.MouseUp();

    // Shift stays down through the whole gesture and is let go below, or it would alter the steps
    // after it.
    scene.Hold({ .shift = true });
    scene.MouseDown(InEqualizerGraph(scene, 632.4555, -10));
    // Same frequency as the press, so the mouse moves straight up.
    scene.MoveTo(InEqualizerGraph(scene, 632.4555, 0));
    shoot();
    scene.MouseUp();
    scene.Hold({});

    // Changed in the model and not by mouse; the graph has to pick it up while the music plays in
    // shoot.
    scene.session.effect.GetBand(1).Change([](BandPoint& band) {
        band.isRight = false;
        band.harmonics.depth = 0.6;
    });
    shoot();
    // Zooming comes last, because it changes the transform for everything after it.
    scene.Wheel(InEqualizerGraph(scene, 700, -6), 3);
    shoot();
    return sheet;
});

MBitmap DrawAreas(MEditorMode mode, double scale)
{
    MEditorScene scene(scale);
    MUserPreferences::SetEditorMode(mode);
    SetUpMix(scene.session);
    // Adds to the mix from SetUpMix and leaves its bands alone.
    scene.session.effect.GetEqualizer().Change([](MEqualizerBase& model) {
        // The limits are given in hertz and stored as logarithms, like the band frequencies. The
        // last argument is the row: the first three areas overlap and get rows of their own, while
        // the fourth can share row 2, since 5000 to 16000 lies clear of 100 to 1200.
        const auto add = [&](const char* name, double lowest, double highest, std::uint32_t rgb, int row) {
            model.areas.items.push_back(
                { name, std::log10(lowest), std::log10(highest), MColor::FromRGB(rgb).WithAlpha(100), true, row });
        };
        add("Bass drum", 40, 150, 0xFF0000, 0);
        add("Bass guitar", 41, 400, 0x0060FF, 1);
        add("Voice", 100, 1200, 0x00A040, 2);
        add("Sibilance and air", 5000, 16000, 0x303030, 2);
    });
    MControl& editor = scene.session.OpenEditor(scene.GetWindows().GetStyle().Resize({ 880, 760 }));
    scene.session.Play(200);
    MBitmap picture;
    // Has to be registered before the click on Areas, which opens the modal window and comes back
    // only after okbutton has closed it.
    scene.InModalLoop([&] {
        MControl& window = scene.Find("ListBox").GetWindow();
        // Moves the window to the right of the editor, so that the picture shows both without
        // overlap.
        window.GetTopLevel().SetPosition({ editor.GetSize().width + 10, 0 });
        picture = scene.TakePicture();
        scene.Click(scene.Find("okbutton"));
    });
    scene.Click(scene.Find("Areas"));
    return picture;
}

const MPicture areasKnobs("editor-areas", [] { return DrawAreas(MEditorMode::Knobs, 1); });
const MPicture areasSliders("editor-areas-sliders-200", [] { return DrawAreas(MEditorMode::Sliders, 2); });

// The automatic panel of an effect that has all kinds of parameters, with its advanced window.
MBitmap DrawParameters(MEditorMode mode, double scale)
{
    MEditorScene scene(scale);
    // Declared before the window, so that it is destroyed after the panel that refers to it.
    MSampleEffect effect;
    MWindow window({}, { .title = "Sample effect" });
    // Set before the panel is built, so that its controls are made for this mode.
    window.GetTopLevel().options.editorMode = mode;
    window.AddClient<MPluginParameters>("panel", MPluginParameters::Setup{}).BuildContainer(&effect);
    scene.Open(window);
    scene.Click(scene.Find("AdvancedButton"));
    // The advanced window is found through one of its controls and put beside the main one, so
    // neither hides the other.
    const MRect beside = window.GetTopLevel().GetRectangle();
    scene.Find("Quality").GetTopLevel().SetPosition({ beside.Right() + 10, beside.top });
    return scene.TakePicture();
}

const MPicture parameterKnobs("parameters-knobs-200", [] { return DrawParameters(MEditorMode::Knobs, 2); });
const MPicture parameterSliders("parameters-sliders", [] { return DrawParameters(MEditorMode::Sliders, 1); });

} // namespace
