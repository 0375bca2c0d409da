// The analyzer's graph over music in its several views, and both tabs of its settings.

#include "editors/analyzer/MAnalyzerGraphEditor.h"
#include "gui/lists/MTabSet.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"

namespace {

MBitmap DrawAnalyzer(double scale, const MLive<MAnalyzerSettings>::Edit& edit)
{
    MEditorScene scene(scale);
    // The size is in final pixels: scale 2 asks for 1760 by 1520.
    scene.session.OpenEditor({ int(880 * scale), int(760 * scale) });
    MAnalyzerGraphEditor& graph = scene.Find<MAnalyzerGraphEditor>("Graph");
    scene.Click(scene.Find("Analyzer"));
    graph.settings.Change(edit);
    // A sonogram shows the past as well, so it gets more music before the picture is taken.
    scene.session.Play(graph.settings->isSonogramEnabled ? 6200 : 1700);
    return scene.TakePicture(graph);
}

// The picture is taken inside the dialog's modal loop, and the click on okbutton then ends that
// loop.
MBitmap DrawAnalyzerSettings(double scale, int tab)
{
    MEditorScene scene(scale);
    scene.session.OpenEditor();
    MBitmap picture;
    // These steps are handed over before ShowSettings opens the dialog. They run while it is open
    // and fill the picture through the reference.
    scene.InModalLoop([&] {
        scene.Find<MTabSet>("Header").SetSelected(tab);
        picture = scene.TakePicture(scene.Find("AnalyzerSettings"));
        scene.Click(scene.Find("okbutton"));
    });
    scene.Find<MAnalyzerGraphEditor>("Graph").ShowSettings(true);
    return picture;
}

// Passed as the edit of DrawAnalyzer, which applies it to the live settings before the music
// plays.
void ShowAllCurves(MAnalyzerSettings& settings)
{
    for (MAnalyzerGraphSettings& graph : settings.graphs)
        graph.isEnabled = graph.showsPeaks = true;
}

void ShowFilledBands(MAnalyzerSettings& settings)
{
    settings.viewType = MAnalyzerViewType::ThirdOctaves;
    // Only the first graph gets the filling; the others keep their settings.
    settings.graphs[0].fillsWithColorValues = true;
    settings.resolution = -120;
}

// The number after each DrawAnalyzerSettings scale is the tab, so the prefilter picture shows the
// second one.
const MPicture analyzerPictures[] = {
    { "analyzer", [] { return DrawAnalyzer(1, [](MAnalyzerSettings&) {}); } },
    { "analyzer-200", [] { return DrawAnalyzer(2, [](MAnalyzerSettings&) {}); } },
    { "analyzer-curves", [] { return DrawAnalyzer(1, ShowAllCurves); } },
    { "analyzer-bands", [] { return DrawAnalyzer(1, ShowFilledBands); } },
    { "analyzer-sonogram",
        [] { return DrawAnalyzer(1, [](MAnalyzerSettings& edited) { edited.isSonogramEnabled = true; }); } },
    { "analyzer-settings", [] { return DrawAnalyzerSettings(1, 0); } },
    { "analyzer-settings-200", [] { return DrawAnalyzerSettings(2, 0); } },
    { "analyzer-prefilter", [] { return DrawAnalyzerSettings(1, 1); } },
};

} // namespace
