/*
 * Draws the window of presets in several states: full, new, damaged, with its menu, and with
 * previews. PresetScene holds the shared steps: Fill writes a library, ClickPresets puts a preset
 * bar into a small window and clicks it, and TakeInModalLoop prepares a picture of whatever modal
 * window comes next. That preparation must come before the click that opens the modal window, and
 * its result is left in the scene's picture.
 */
#include "core/text/MFormat.h"
#include "editors/presets/MPresetFolderTree.h"
#include "editors/presets/MPresetList.h"
#include "editors/presets/MPresetUI.h"
#include "gui/controls/MButton.h"
#include "gui/draw/MDrawer.h"
#include "io/MStdFileStream.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"

namespace {

// The plugin's presets, behind the bar of a small window.
struct PresetScene : MEditorScene {
    explicit PresetScene(double scale)
        : MEditorScene(scale)
    {
    }

    void Fill()
    {
        MXMLElement all;
        // Each preset holds the plugin's present settings, so the presets differ in name alone.
        const auto add = [&](MXMLElement& folder, const MString& name) {
            MXMLElement& preset = folder.AddSubItem("preset");
            session.plugin.StoreSettings(MXMLDocument::Save(preset));
            preset.SetAttribute("name", name);
        };
        // The last two names cover markup characters, which must be escaped in the file, and an
        // empty name.
        for (const char* name : { "Flat", "Telephone", "Loud & <clear>", "" })
            add(all, name);
        // Parent decides the nesting: D makes Drums the parent, so Kick and Snare land inside it,
        // and B returns to the top level, where Bass and the later folders go. With 125 presets in
        // each of 8 folders and the 4 above, there are 1004.
        MXMLElement* parent = &all;
        for (const char* name : { "Drums", "Kick", "Snare", "Bass", "Guitars", "Keys", "Vocals", "Mastering" }) {
            MXMLElement& folder = (name[0] == 'B' ? *(parent = &all) : *parent).AddSubItem("Directory");
            folder.SetAttribute("Name", name);
            if (name[0] == 'D')
                parent = &folder;
            for (int i = 0; i < 125; ++i)
                add(folder, Format("{0} {1} {2}", name, std::array{ "air", "warmth", "punch", "clean" }[i % 4], i + 1));
        }
        library.ReplaceFolderContents(library.Read(), all);
    }

    void ClickPresets(MPresetSource source, const MPresetBarOptions& options = {})
    {
        MPresetUI& presets = AddPresetBar(owner, std::move(source), options);
        owner.layout.minimalClientSize = { 400, 30 };
        Open(owner);
        // Moves the window up by 250 units, 500 pixels at 200 %, which leaves more of the screen
        // below the bar.
        owner.GetTopLevel().SetPosition(Find("owner").GetScreenOrigin() - MPoint{ 0, owner.ScaleY(250) });
        Click(*presets.GetPresetButton()->GetShownButton());
    }

    void TakeInModalLoop()
    {
        InModalLoop([this] {
            picture = TakePicture();
            // Cancelled after the picture, so that the click which opened the modal window can
            // return.
            GetSystem().GetInnermostModal()->Close(MModalValue::Cancel);
        });
    }

    // Refers into the session, which belongs to the base class and so exists before this member is
    // set.
    MPresetLibrary& library = session.plugin.presets.library;
    MWindow owner{ "owner", { .title = "Valtrix" } };
    MBitmap picture;
};

MBitmap DrawPresetWindow(double scale)
{
    PresetScene scene(scale);
    scene.Fill();
    scene.session.plugin.presets.LoadPresetByIndex(200);
    scene.ClickPresets(scene.session.plugin.presets);
    scene.Press(MKey::Down);
    return scene.TakePicture();
}

MBitmap DrawPresetName()
{
    PresetScene scene(1);
    scene.ClickPresets(scene.session.plugin.presets);
    // Fill is not called here, so the library is that of a new user. The preparation follows
    // ClickPresets because it is the click on add that opens the modal window.
    scene.TakeInModalLoop();
    scene.Click(*scene.Find("listbox").FindControl("add"));
    return scene.picture;
}

MBitmap DrawDamagedPresets()
{
    PresetScene scene(1);
    scene.Fill();
    // Replaces the file that Fill has written with one that breaks off inside a name. It is closed
    // before the bar is clicked, so that the whole text is on disk when the library is read.
    MStdFileStream file(scene.library.GetPath(), MFileMode::Create);
    const std::string_view cut = R"(<x><preset name="Flat"/><preset name="Telephone"/><preset name="Lou)";
    file.Write(cut.data(), static_cast<int>(cut.size()));
    file.Close();
    scene.TakeInModalLoop();
    scene.ClickPresets(scene.session.plugin.presets);
    return scene.picture;
}

MBitmap DrawPresetMenu(double scale)
{
    PresetScene scene(scale);
    scene.Fill();
    scene.TakeInModalLoop();
    scene.ClickPresets(scene.session.plugin.presets, { .hasRandom = true, .hasMenu = true });
    return scene.picture;
}

MBitmap DrawPresetPreviews()
{
    PresetScene scene(1);
    int shade = 0;
    // Captures shade by reference, so each preset added by the loop below stores the number that
    // the loop has reached, 0 to 29.
    const MPresetSource source(MPresetKind::Color(), [&](const MXMLDocument& preset) {
        preset.Store("value", shade);
        return true;
    });
    for (shade = 0; shade < 30; ++shade)
        source.GetManager().AddPreset(source.GetManager().library.Read(), {});
    const auto paint = [](MDrawer& drawer, const MRect& area, const MXMLDocument& preset) {
        const auto shade = static_cast<std::uint32_t>(preset.GetElement().GetAttribute("value").ToInteger());
        // One step adds 7 to red and 4 to green and takes 7 from blue, because the low byte
        // carries over: shade 1 is 0x2744E9. Up to shade 29 no channel leaves its byte.
        drawer.FillRectangle(area, MColor::FromRGB(0x2040F0 + shade * 0x0703F9));
    };
    scene.ClickPresets(source, { .preview = { .size = { 50, 20 }, .paint = paint } });
    return scene.TakePicture();
}

const MPicture presetWindow("presets-window-100", [] { return DrawPresetWindow(1); });
const MPicture presetWindowLarge("presets-window-200", [] { return DrawPresetWindow(2); });
const MPicture presetMenu("presets-menu-100", [] { return DrawPresetMenu(1); });
const MPicture presetMenuLarge("presets-menu-200", [] { return DrawPresetMenu(2); });
const MPicture presetName("presets-first", DrawPresetName);
const MPicture damagedPresets("presets-damaged", DrawDamagedPresets);
const MPicture presetPreviews("presets-previews", DrawPresetPreviews);

} // namespace
