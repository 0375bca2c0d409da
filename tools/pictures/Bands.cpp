/*
 * Draws the two windows of a dynamic band in several editor modes and scales. Each picture builds
 * its own scene, sets up the band, opens the window with a right click and lets music run before
 * the picture is taken.
 */
#include "plugin/MUserPreferences.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"

namespace {

// The window that a right click on that control of the band table opens, while a dynamic band works.
MBitmap DrawBandWindow(const char* clicked, const char* name, MEditorMode mode, double scale)
{
    MEditorScene scene(scale);
    // The mode is chosen before the editor is opened, so that the editor is built with it.
    MUserPreferences::SetEditorMode(mode);
    scene.session.OpenEditor();
    // Bands count from 0 here, while the clicked controls are named from 1: index 2 goes with
    // enable3 and type3.
    scene.session.effect.GetBand(2).Change([](BandPoint& band) {
        band.gain = 4.5;
        band.harmonics.areOn[1] = false;
        band.dynamics.depth = -12;
        band.dynamics.threshold = 0.15;
        band.dynamics.gainShape.isEnabled = true;
    });
    scene.RightClick(scene.Find(clicked));
    // Music plays after the window has opened, so the picture shows it with the dynamics at work.
    scene.session.Play(1000);
    return scene.TakePicture(scene.Find(name));
}

MPicture::Draw BandWindowPicture(MEditorMode mode, double scale = 1)
{
    // Captured by value, because the picture is drawn long after this function has returned.
    return [=] { return DrawBandWindow("enable3", "EqBandSettingsDynamic", mode, scale); };
}

MPicture::Draw AdvancedBandWindowPicture(MEditorMode mode, double scale = 1)
{
    return [=] { return DrawBandWindow("type3", "EqBandAdvancedDynamicSettings", mode, scale); };
}

const MPicture bandPictures[] = {
    { "band", BandWindowPicture(MEditorMode::Knobs) },
    { "band-200", BandWindowPicture(MEditorMode::Knobs, 2) },
    { "band-sliders", BandWindowPicture(MEditorMode::Sliders) },
    { "band-buttons", BandWindowPicture(MEditorMode::Buttons) },
    { "band-advanced", AdvancedBandWindowPicture(MEditorMode::Knobs) },
    { "band-advanced-200", AdvancedBandWindowPicture(MEditorMode::Knobs, 2) },
    { "band-advanced-sliders", AdvancedBandWindowPicture(MEditorMode::Sliders) },
};

} // namespace
