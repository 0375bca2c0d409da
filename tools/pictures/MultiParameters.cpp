// The windows of multiparameters and MIDI controllers, at 100 % and at 200 %.

#include "editors/plugin/midi/ControllerEditor.h"
#include "editors/plugin/multiparameters/MMultiParameterPanel.h"
#include "gui/window/MWindow.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"

namespace {

// A slider, banks, a switch, and one that is learning.
struct MMultiParameterScene : MEditorScene {
    // The settings are changed while the editor is still closed, so it opens with the four
    // multiparameters already set up.
    explicit MMultiParameterScene(double scale)
        : MEditorScene(scale)
    {
        session.plugin.control.Change([&](MControlSettings& settings) {
            // The binding needs exactly four names for the four multiparameters; another number of
            // them would not compile.
            auto& [air, voices, telephone, learner] = settings.multiParameters;
            air.name = "Air";
            voices.name = "Voices";
            telephone.name = "Telephone";
            air.group = telephone.group = "Tone";
            voices.mode = MMultiParameterMode::Banks;
            voices.value = 0.4;
            telephone.mode = MMultiParameterMode::Switch;
            // The ramp is put at the same position as the value, so the switch has no way left to
            // travel.
            telephone.ramp.position = telephone.value = 1;
            learner.isLearning = true;
            // Air and Voices get these three parameters; Telephone and the learning one stay
            // without any.
            for (const char* id : { "Equalizer band 5 - Gain 5", "Equalizer band 5 - Frequency 5", "Output gain" })
                for (MMultiParameter* each : { &air, &voices })
                    each->InsertItem(3, { id, session.FindParameter(id) }, 0.5);
            // Set after the inserts, so that those cannot overwrite it.
            air.links[0].usesShape = true;
            voices.links[0].banks = { 0.3f, 0.5f, 0.6f, 0.8f };
        });
        // This size is in real pixels and is scaled here by hand: 880 by 760 becomes 1760 by 1520.
        session.OpenEditor({ static_cast<int>(880 * scale), static_cast<int>(760 * scale) });
    }
};

// Turns one table row into two pictures, NAME and NAME-200. The MPicture objects are temporary;
// what lasts is the entry that their constructor puts into the map. The lambda copies draw and
// scale because it runs long after this constructor has returned.
struct MMultiParameterPicture {
    MMultiParameterPicture(const std::string& name, std::function<MBitmap(MEditorScene&)> draw)
    {
        for (const int scale : { 1, 2 })
            MPicture(name + (scale == 2 ? "-200" : ""), [=] {
                // A new scene for each picture, so clicks and changed options in one cannot show
                // up in another.
                MMultiParameterScene scene(scale);
                return draw(scene);
            });
    }
};

const MMultiParameterPicture multiParameterPictures[] = {
    { "multiparameters-menu",
        [](MEditorScene& scene) {
            scene.RightClick(scene.Find("multiparam1"));
            return scene.TakePicture();
        } },
    { "multiparameters-window",
        [](MEditorScene& scene) {
            // The controls are counted from 0 but their windows from 1: multiparam0 opens
            // MultiParameterEditor1.
            scene.Click(scene.Find("multiparam0"));
            return scene.TakePicture(scene.Find("MultiParameterEditor1"));
        } },
    { "multiparameters-sliders",
        [](MEditorScene& scene) {
            // Set before the click, so that the window opens in this mode.
            scene.session.GetEditor().GetTopLevel().options.editorMode = MEditorMode::Sliders;
            scene.Click(scene.Find("multiparam2"));
            return scene.TakePicture(scene.Find("MultiParameterEditor3"));
        } },
    { "multiparameters-banks",
        [](MEditorScene& scene) {
            scene.Click(scene.Find("multiparam1"));
            return scene.TakePicture(scene.Find("MultiParameterEditor2"));
        } },
    { "multiparameters-selector",
        [](MEditorScene& scene) {
            MBitmap picture;
            scene.Click(scene.Find("multiparam0"));
            // Registered before the click that opens the selector, because that click does not
            // return while the selector is open. The picture is taken inside the loop and carried
            // out in the local variable; Escape then ends the loop.
            scene.InModalLoop([&] {
                picture = scene.TakePicture(scene.Find("ParameterSelector"));
                scene.Press(MKey::Escape);
            });
            scene.Click(scene.Find("Parameter"));
            return picture;
        } },
    { "multiparameters-named",
        [](MEditorScene& scene) {
            MWindow window({}, { .title = "Valtrix", .size = { 500, 400 } });
            window.AddClient<MMultiParameterPanel>("Editors", scene.session.plugin);
            scene.Open(window);
            return scene.TakePicture(window);
        } },
    { "multiparameters-midi",
        [](MEditorScene& scene) {
            MParameterControl& control = scene.session.plugin.control;
            // Attaches a controller to the multiparameter Air itself, not to a parameter that it
            // moves, and opens the controller editor on the result.
            const int attached = control.AttachControllerToParameter(control.GetMultiParameter(0).GetOwnParameter());
            ShowControllerEditor(scene.session.GetEditor(), scene.session.plugin, attached);
            scene.Settle();
            return scene.TakePicture(scene.Find("MIDISettings"));
        } },
};

} // namespace
