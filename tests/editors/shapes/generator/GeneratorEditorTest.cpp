/*
 * Exercises the signal generator's editor through simulated input and checks the edited record as
 * well as the state of the controls. Audio files are written into a test folder, and the file
 * dialog is led to them by steps that must be registered before the click that opens it. Some
 * tests load a record from outside while editor windows are open and expect the controls to
 * follow. Others check that looking at a record, cancelling or choosing an unreadable file leaves
 * it unchanged.
 */
#include "editors/shapes/generator/MSignalGeneratorEditor.h"

#include "core/text/UTF8.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/edits/MEdit.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/lists/MMenu.h"
#include "gui/window/Rules.h"
#include "io/xml/MXMLElement.h"
#include "tests/editors/shapes/MShapesTest.h"
#include "tests/support/MTestFolder.h"

#include <cmath>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

namespace {

// Member initialisers run before the constructor's body, so the editor is already in the window
// when Open is called. The work area is set ahead of Open so that the window opens on a screen of
// a known size.
class GeneratorEditor : public MShapesTest<MSignalGenerator> {
protected:
    GeneratorEditor()
    {
        GetSystem().workAreas = { { 0, 0, 1920, 1200 } };
        Open(window);
    }

    // A second of a tone with a period of 128 samples.
    void WriteTone(const char16_t* name)
    {
        // The lengths in the header rely on the 44100 bytes that the loop below writes, so both
        // have to change together. The words are written as they lie in memory, which suits the
        // format on little-endian machines.
        const std::uint32_t header[] = { 0x46464952, 36 + 44100, 0x45564157, 0x20746D66, 16, 0x00010001, 44100, 44100,
            0x00080001, 0x61746164, 44100 };
        std::ofstream file(std::filesystem::path(folder / name), std::ios::binary);
        file.write(reinterpret_cast<const char*>(header), sizeof header);
        // Samples are single bytes around 128, from 29 to 227. The half sample of offset keeps the
        // sine off its zeros: the first sample is 128 + 2 = 130, and none is exactly 128, so each
        // crossing of the middle falls between two samples.
        for (int i = 0; i < 44100; ++i)
            file.put(static_cast<char>(128 + static_cast<int>(100 * std::sin((i + 0.5) * 3.14159265 / 64))));
    }

    // Only registers the steps; they run when a later click opens the dialog. The name is captured
    // as a pointer, so it has to live until then, as a literal does.
    void ChooseInDialog(const char16_t* name)
    {
        InModalLoop([this, name] {
            auto& dialog = Find<MFileDialog>("AudioFileAnalysis");
            dialog.GoToFolder(MString(folder.GetPath()));
            dialog.SetFileName(name);
            Settle();
            Press(MKey::Enter);
        });
    }

    void OpenHarmonicsGenerator()
    {
        Click(Find("HarmonicsButton"));
        Click(*editor.FindControl("Generator"));
    }

    // The place is in the graph's own coordinates and is rounded to a whole pixel, so values read
    // back need a tolerance.
    void ClickGraph(const char* name, MPointD place)
    {
        auto& graph = Find<MGraphEditor>(name);
        Click({ graph, graph.GetTransform().ToWholePixel(place) });
    }

    const MTestFolder folder;
    MSignalGeneratorEditor& editor
        = window.AddClient<MSignalGeneratorEditor>("editor", live, MSignalGeneratorEditor::Setup{});
};

} // namespace

TEST_F(GeneratorEditor, TheViewerShiftsThePhaseAndOffersTheShapes)
{
    MControl& viewer = Find("Viewer");
    // Dragging across a quarter of the width shifts the phase by a quarter. The wheel then goes
    // far beyond the range to show that it stops at -1, and a double click returns to 0.
    Drag(viewer, { viewer.GetClientRect().width / 4, 0 });
    EXPECT_NEAR(record.operations.phase, 0.25, 0.005);
    Wheel(viewer, -200);
    EXPECT_EQ(record.operations.phase, -1);
    DoubleClick(viewer);
    EXPECT_EQ(record.operations.phase, 0);

    // The menu is taken as the last window in the list, the one opened latest. The cast to a
    // reference throws if another kind of window is there.
    InModalLoop([&] {
        dynamic_cast<MMenu&>(*GetWindows().GetWindows().back()).SetCurrent(12);
        Press(MKey::Enter);
    });
    RightClick(viewer);
    EXPECT_EQ(record.shapePosition, 12);
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(GeneratorEditor, ConvertsTheShapeAndPaintsHarmonics)
{
    record.shapePosition = 13;
    Load(record);
    // Counting starts after the load, so just the conversion is counted, and it must announce
    // itself once.
    int notifications = 0;
    On(editor, editor.onNotify, [&] { ++notifications; });
    Click(Find("Convert"));
    EXPECT_EQ(notifications, 1);
    // The expected value is 0.4375 / 0.9375, about 0.467: a scale on which 0.0625 lies at 0 and 1
    // stays at 1.
    EXPECT_NEAR(record.harmonics.magnitudes[3], (0.5 - 0.0625) / (1 - 0.0625), 0.01) << "the fourth of a saw";
    EXPECT_FALSE(Find("Convert").IsEnabled() || Find("Viewer").IsShown());
    // With 32 columns, 10.5 / 32 is the middle of the eleventh, which is index 10.
    ClickGraph("Phases", { 10.5 / 32, 0.75 });
    EXPECT_NEAR(record.harmonics.phases[10], 0.75, 0.02);

    // Control and click randomises without drawing a new seed, while a plain click has to replace
    // it. The seed is copied first because the record changes under the test.
    const std::uint64_t seed = record.harmonicsGenerator.seed;
    MControl& randomize = *editor.FindControl("ModeHarmonics")->FindControl("Random");
    Click(randomize, { .control = true });
    EXPECT_EQ(record.harmonicsGenerator.seed, seed);
    Click(randomize);
    EXPECT_NE(record.harmonicsGenerator.seed, seed);
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(GeneratorEditor, CancelTakesBackTheDrawnShape)
{
    const MEnvelope before = record.envelope;
    // The steps run inside the click on "edit" below. The drawn shape reaches the record before
    // the window closes, so the cancel has something to take back.
    InModalLoop([&] {
        auto& graph = Find<MGraphEditor>("Graph");
        Drag({ graph, graph.GetTransform().ToWholePixel({ 0.25, 1 }) }, { 0, 40 });
        EXPECT_NE(record.envelope, before);
        Click(Find("cancelbutton"));
    });
    Click(Find("edit"));
    EXPECT_EQ(record.envelope, before);
}

TEST_F(GeneratorEditor, LoadsACustomSample)
{
    WriteTone(u"tone.wav");
    Click(Find("Advanced"));
    // Depth needs a custom sample, so its state shows whether one is loaded: off at first, on
    // after the file is chosen, and off again once an empty record replaces it while the window is
    // open.
    EXPECT_FALSE(Find("Depth").IsEnabled());
    ChooseInDialog(u"tone.wav");
    ClickCaptionButton(Find("Custom sample"), "Load sample");
    EXPECT_TRUE(Find("Depth").IsEnabled());

    Wheel(Find("5phase"), 1);
    EXPECT_GT(record.operations.harmonicOffsets[3], 0);
    ClickCaptionButton(Find("Transform"), "TransformEnable");
    EXPECT_TRUE(record.operations.isTransformEnabled);
    Load({});
    EXPECT_FALSE(Find("Depth").IsEnabled());
    EXPECT_TRUE(IsUpToDate(Find("AdvancedShapeEditor")));
}

TEST_F(GeneratorEditor, AnalysesAFileAndFindsItAgain)
{
    WriteTone(u"tone.wav");
    // The temporary stream closes at the end of the statement, so the four bytes are on disk
    // before the dialog chooses the file.
    std::ofstream(std::filesystem::path(folder / u"broken.wav")) << "RIFF";
    OpenHarmonicsGenerator();
    ChooseInDialog(u"tone.wav");
    Click(Find("File"));
    // The tone repeats after 128 samples; counting the first and the last sample of a period gives
    // 129.
    EXPECT_THAT(ToUTF8(Find<MEdit>("Log").GetText()), testing::HasSubstr("length of a period 129 samples"))
        << "with both ends";

    const MSignalGenerator analyzed = record;
    // Two modal loops follow from one click: the file dialog, then a window about the failure,
    // which Escape closes. The steps are registered in that order.
    ChooseInDialog(u"broken.wav");
    InModalLoop([&] { Press(MKey::Escape); });
    Click(Find("File"));
    EXPECT_EQ(record, analyzed);

    // As from a document, which holds the path alone.
    MSignalGenerator stored;
    stored.mode = MSignalGeneratorMode::Harmonics;
    // Loading a path without a file first means that the analysis of the second path has to be
    // made anew from disk. Showing the record must not write that analysis into it; pressing
    // "NewSeed" does, and must give the same harmonics as before.
    stored.sampleFilePath = MString(folder / u"missing.wav");
    Load(stored);
    stored.sampleFilePath = analyzed.sampleFilePath;
    Load(stored);
    EXPECT_EQ(record, stored) << "showing it changes nothing";
    EXPECT_TRUE(IsUpToDate(Find("MSignalGeneratorHarmonicsGenerator")));
    Click(Find("NewSeed"));
    EXPECT_EQ(record.harmonics, analyzed.harmonics);
}

TEST_F(GeneratorEditor, MayGoUnderItsFileDialog)
{
    OpenHarmonicsGenerator();
    // The editor is destroyed while its own click handler still waits for the dialog. The handler
    // must touch nothing of it afterwards, and the dialog has to go too, leaving one window.
    InModalLoop([&] { window.DeleteChildren(); });
    Click(Find("File"));
    EXPECT_EQ(GetWindows().GetWindows().size(), 1u);
}

TEST_F(GeneratorEditor, ReadsItsDescriptionAndState)
{
    MXMLElement element("signalgeneratoreditor");
    element.SetAttribute("type", "SAW");
    MWindow other;
    auto& standalone = other.AddClient<MSignalGeneratorEditor>();
    // The description sets the shape in one editor, and the saved state carries it to another,
    // where 12 must arrive. A type that the editor doesn't accept has to throw instead of being
    // passed over.
    standalone.LoadFromXml(element);
    MXMLElement state("state");
    standalone.SaveState(state);
    editor.LoadState(state);
    EXPECT_EQ(record.shapePosition, 12);
    element.SetAttribute("type", "square");
    EXPECT_THROW(standalone.LoadFromXml(element), MException);
}
