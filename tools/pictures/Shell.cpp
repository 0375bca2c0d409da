// Windows and menus that the title bar and the bottom bar open, and the performance view.
#include "editors/plugin/settings/MBaseStyleConfiguration.h"
#include "editors/plugin/settings/Support.h"
#include "plugin/Configuration.h"
#include "plugin/MUserPreferences.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"
#include "tools/session/ShellGestures.h"

namespace {

using ShellStep = std::function<void(MEditorScene&)>;

// The newest window after the step, which may wait in it.
MBitmap DrawShellWindow(double scale, const ShellStep& open)
{
    MEditorScene scene(scale);
    // Set before the editor opens, so that whatever the editor or the step reads from the
    // configuration later already finds localhost.
    ChangePluginConfiguration([](MXMLElement& root) { root.SetAttribute("SupportServer", "localhost"); });
    scene.session.OpenEditor();
    std::optional<MBitmap> picture;
    // Pictures the last window in the list and only then closes the editor, since the window has
    // to exist while it is drawn.
    const auto shoot = [&] {
        picture = scene.TakePicture(*scene.GetWindows().GetWindows().back());
        scene.session.CloseEditor();
    };
    // Handed over before the step runs: a step that waits in a modal window does not return until
    // that loop ends, so the picture must be taken from inside it.
    scene.InModalLoop(shoot);
    open(scene);
    // Empty here means that no modal loop ran during the step, so the window is pictured now.
    // Otherwise the editor is closed already and must not be shot twice.
    if (!picture)
        shoot();
    return *picture;
}

// Both MPicture objects are temporaries that end with their statement. The lambdas copy the step,
// because a reference to the constructor's parameter would not outlast the table entry. The name
// "menu" gives "shell-menu" and "shell-menu-200".
struct ShellPictures {
    ShellPictures(const std::string& name, const ShellStep& open)
    {
        MPicture("shell-" + name, [=] { return DrawShellWindow(1, open); });
        MPicture("shell-" + name + "-200", [=] { return DrawShellWindow(2, open); });
    }
};

const ShellPictures shellWindows[] = {
    { "channel-menu", [](MEditorScene& scene) { ClickTitleButton(scene, "ChannelMode"); } },
    { "menu", [](MEditorScene& scene) { ClickTitleButton(scene, "settings"); } },
    { "settings", [](MEditorScene& scene) { ChooseSetting(scene, SettingsRow::Settings); } },
    { "settings-low-screen",
        [](MEditorScene& scene) {
            // Resized by the style so that the screen stays equally low in relation to the
            // controls: 1366 by 728 at a scale of 1, 2732 by 1456 at 2. It has to be in place
            // before the window opens.
            scene.GetSystem().workAreas = { MRect::OfSize(scene.GetWindows().GetStyle().Resize({ 1366, 728 })) };
            ChooseSetting(scene, SettingsRow::Settings);
        } },
    { "surround",
        [](MEditorScene& scene) {
            MUserPreferences::SetSurroundEnabled(true);
            ChooseSetting(scene, SettingsRow::Settings);
            scene.Click(scene.Find("SurroundSettings"));
        } },
    { "style", [](MEditorScene& scene) { ChooseSetting(scene, SettingsRow::Style); } },
    { "style-colors",
        [](MEditorScene& scene) {
            // The cast is to a reference, so a style of another type throws std::bad_cast here.
            MBaseStyleConfiguration::ShowConfiguration(
                scene.session.GetEditor(), dynamic_cast<MTexturedStyle&>(scene.GetWindows().GetStyle()));
        } },
    { "note", [](MEditorScene& scene) { ChooseSetting(scene, SettingsRow::ContactSupport); } },
    { "submit", [](MEditorScene& scene) { Support::SubmitPreset(scene.session.GetEditor(), scene.session.plugin); } },
    { "morph", [](MEditorScene& scene) { scene.Click(scene.Find("Morph")); } },
    { "help", [](MEditorScene& scene) { scene.session.GetEditor().ShowHelp(MHelpRequest::Explicit); } },
};

MBitmap DrawPerformanceView(double scale, bool reducesGain = false)
{
    MEditorScene scene(scale);
    WriteActivePresets(scene.session, { "Vocal", "De-esser", "Bass & kick", "Master" });
    MEditorSession performer(scene);
    performer.plugin.LoadActivePreset(1);
    // Set before OpenEditor, so that the editor finds the answer when it is built.
    performer.effect.description.reportsGainReduction = reducesGain;
    MControl& editor = performer.OpenEditor();
    for (int part = 0; part < 6; ++part) {
        performer.effect.description.gainFactors = { 0.5f, 0.25f };
        performer.Play(100);
    }
    return scene.TakePicture(editor);
}

const MPicture performanceView("shell-performance", [] { return DrawPerformanceView(1); });
const MPicture performanceViewLarge("shell-performance-200", [] { return DrawPerformanceView(2); });
const MPicture gainReduction("shell-performance-reduction", [] { return DrawPerformanceView(1, true); });

// The whole screen after the user has dragged both sizes up.
const MPicture styleResized("shell-style-resized", [] {
    MEditorScene scene;
    scene.session.OpenEditor({ 880, 760 });
    MBitmap picture;
    // The lambda runs while ChooseSetting below waits in its window, and fills the picture through
    // the reference.
    scene.InModalLoop([&] {
        for (const char* name : { "resizex", "resizey" })
            scene.Drag(scene.Find(name), { 30, 0 });
        picture = scene.TakePicture();
        // Leaves the window after the picture is taken, so that ChooseSetting can return.
        scene.Press(MKey::Escape);
    });
    ChooseSetting(scene, SettingsRow::Style);
    return picture;
});

} // namespace
