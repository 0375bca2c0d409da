/*
 * Drives the settings windows of a band, opened from the table or from the graph, and checks the
 * model, the reports to the host and the listening state. band and listening refer into the model
 * of the session's effect, so they show the result of a click without being read again. Modal
 * dialogs are fed by actions that InModalLoop queues before the call that opens them. The later
 * tests cover closed, hidden and minimized windows, a small screen, memory that runs out and an
 * editor at rest.
 */
#include "core/text/MFormat.h"
#include "editors/equalizer/bands/MBandWindow.h"
#include "editors/plugin/MEditorWindow.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/graphs/MBarMeter.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/values/MControlValue.h"
#include "gui/values/MSelector.h"
#include "gui/window/memory/MMemoryWindow.h"
#include "io/MClipboard.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/gui/MLiveWindowTest.h"

#include <filesystem>
#include <fstream>

namespace {

using ValtrixProcessorFilters::FilterType;

// Band 3 is the one that is on in a new instance.
class Bands : public MEditorTest {
protected:
    // Control names count bands from 1, while GetBand and the listening state count from 0: band 3
    // here is 2 there.
    MControl& OpenWindow(int number = 3)
    {
        RightClick(Find(Format("enable{0}", number)));
        return Find("EqBandSettingsDynamic");
    }

    void ClickCaptionButton(const MControl& owner, const MString& name)
    {
        for (const MCaptionButton* button : owner.GetOwnedObjects<MCaptionButton>())
            if (button->GetName() == name)
                return Click(*button->GetShownButton());
        // FAIL leaves this method alone, and it needs one that returns void. The calling test goes
        // on.
        FAIL() << "no such caption button";
    }

    void Enter(const MString& control, const MString& text)
    {
        // Ctrl+A selects the old text, so that typing replaces it. The strings are captured by
        // copy.
        InModalLoop([=, this] {
            Press(MKey('A'), { .control = true });
            Type(text);
            Press(MKey::Enter);
        });
        Find<MControlValue>(control).AskValue();
        Settle();
    }

    MString Shown(const MString& control) { return Find<MControlValue>(control).GetContent().GetText(); }

    using Reports = decltype(session.recorded);
    BandPoint& band = effect.model.bands[2];
    const BandListening& listening = effect.model.listening;
};

TEST_F(MLiveWindowTest, BandWindow)
{
    ExpectStaysLive([&] { RightClick(Find("enable3")); });
}

TEST_F(MLiveWindowTest, AdvancedBandWindow)
{
    ExpectStaysLive([&] {
        effect.GetBand(2).Change([](BandPoint& band) { band.isEnabled = true; });
        Settle();
        RightClick(Find("type3"));
    });
}

TEST_F(Bands, TypedGainIsOneReportAndShowsInTheTable)
{
    // Moves the settings away from their defaults. The typed gain must still be the sole change
    // reported.
    plugin.GenerateRandomSettings(0.1);
    OpenWindow();
    session.recorded.clear();
    Enter("y", "6");
    // Parameter 30 is the gain of band 3, and 6 dB is (6 + 24) / 48 = 0.625.
    EXPECT_EQ(session.recorded, (Reports{ { 30, 0.625 } }));
    EXPECT_EQ(Shown("gain3"), "+6.00 dB");
}

TEST_F(Bands, TypeSaysWhichControlsApplyAndHowTheWidthReads)
{
    // A type without a width still shows one, but its controls are disabled. The high order shelf
    // shows its width in percent, the other two as Q.
    const struct {
        const char* type;
        bool hasWidth, hasGain, hasOrder;
        const char* width;
    } cases[] = {
        { "LowSlope", false, true, false, "0.71" },
        { "LowPass", true, false, true, "0.71" },
        { "LowShelfHO", true, true, false, "87.5%" },
    };
    // The reference turns empty when the window is destroyed, which is tested after the double
    // click.
    const MControlRef window = &OpenWindow();
    for (const auto& c : cases) {
        Click(Find(c.type));
        // The first name is the control in the window, the second the one in the table. Both must
        // agree.
        for (const char* name : { "q", "Q3" }) {
            EXPECT_EQ(Find(name).IsEnabled(), c.hasWidth) << c.type;
            EXPECT_EQ(Shown(name), c.width) << c.type;
        }
        for (const char* name : { "y", "gain3", "dynamics3" })
            EXPECT_EQ(Find(name).IsEnabled(), c.hasGain) << c.type;
        EXPECT_EQ(Find("Order").IsEnabled(), c.hasOrder) << c.type;
    }
    // The shelf from the last case is still chosen, so the entry is read as percent and 25 becomes
    // 0.25.
    Enter("q", "25");
    EXPECT_EQ(band.width, 0.25);

    // A click chooses a type, and a double click also closes the window.
    DoubleClick(Find("Notch"));
    EXPECT_EQ(band.type, FilterType::Notch);
    EXPECT_FALSE(window);
    Click(Find("enable3"));
    EXPECT_FALSE(band.isEnabled);
    EXPECT_FALSE(Find("freq3").IsEnabled());
}

TEST_F(Bands, ChannelsHarmonicsAndInversionReachTheBand)
{
    effect.GetBand(2).Change([](BandPoint& edited) { edited.dynamics.depth = -12; });
    OpenWindow();
    auto& channels = Find<MSelector>("Channels");
    Click({ channels, channels.GetCellRectangle(2).Position() + MPoint{ 4, 4 } });
    EXPECT_TRUE(band.isRight && !band.isLeft);
    Click(*Find("Harmonics").FindControl("4"));
    // The first harmonic that is off must be at index 4, so the button reaches its own entry and
    // those before it stay on.
    EXPECT_EQ(std::ranges::find(band.harmonics.areOn, false) - band.harmonics.areOn.begin(), 4);
    EXPECT_EQ(Find<MControlValue>("Order").GetValue()->GetItemCount(), 10);

    session.recorded.clear();
    ClickCaptionButton(Find("General"), "Invert gain");
    // The depth goes from -12 to 12 dB, which is 36 / 48 = 0.75. The gain is 0 and must not be
    // reported.
    EXPECT_EQ(session.recorded, (Reports{ { session.FindParameter("Equalizer band 3 - Dynamics 3"), 0.75 } }));
    // Negating 0 would give -0.0, which compares equal to 0, so the sign bit itself is tested.
    EXPECT_FALSE(std::signbit(band.gain));

    plugin.ChangeProcessing([](MProcessingSettings& settings) { settings.channelMode = MChannelMode::MidSide; });
    Wait(100);
    // In mid/side mode the right channel carries the side signal, and the open window has to
    // rename it.
    EXPECT_EQ(channels.GetValue()->GetText(), "Side");
}

TEST_F(Bands, BandTravelsThroughTheClipboardAndStaysInItsRanges)
{
    effect.GetBand(0).Change([](BandPoint& first) {
        first.gain = 6;
        first.harmonics.areOn[3] = false;
        // A value deep inside the band shows that the whole band is copied, not just what the
        // table displays.
        first.dynamics.gainShape.curve.points.back().y = 0.5;
    });
    ClickCaptionButton(OpenWindow(1), "paste"); // of nothing: no dialog
    ClickCaptionButton(OpenWindow(1), "copy");
    MControl& window = OpenWindow(3);
    session.recorded.clear();
    ClickCaptionButton(window, "paste");
    EXPECT_NEAR(band.frequency, effect.model.bands[0].frequency, 1e-9);
    EXPECT_TRUE(band.harmonics == effect.model.bands[0].harmonics);
    EXPECT_EQ(band.dynamics.gainShape.curve.points.back().y, 0.5);
    // Pasting also reports other values that differ, so the gain's report is counted instead of
    // comparing the whole list.
    EXPECT_EQ(std::ranges::count(session.recorded, std::pair(30, 0.625)), 1);

    // The root has another name and its gain is far out of range. The gain must stop at 24, and
    // the harmonics must not keep what the last paste switched off.
    MXMLElement hostile("Other");
    hostile.SetAttribute("y", "1e300");
    GetWindows().GetClipboard().SetDocument("EqBand", hostile);
    ClickCaptionButton(window, "paste");
    EXPECT_EQ(band.gain, 24);
    EXPECT_TRUE(band.harmonics.areOn[3]) << "what the document lacks is as in a new band";
}

TEST_F(Bands, BandTravelsThroughAFileAndABrokenOneChangesNothing)
{
    const MTestFolder folder;
    // Prepares the answer for the next file dialog, so it has to be called before each save or
    // load.
    const auto choose = [&](const char* name) {
        InModalLoop([&, name] {
            auto& dialog = Find<MFileDialog>("EqBandio");
            dialog.GoToFolder(MString(folder.GetPath()));
            dialog.SetFileName(name);
            Wait(1000);
            Click(*dialog.FindControl("ok"));
        });
    };
    auto& window = dynamic_cast<MBandWindow&>(OpenWindow());
    effect.GetBand(2).Change([](BandPoint& edited) { edited.gain = 6; });
    // Typed without an extension and loaded below as snare.meqb, so saving has to add it.
    choose("snare");
    window.SaveToFile();

    effect.GetBand(2).Change([](BandPoint& edited) { edited.gain = -3; });
    for (const char* broken : { "", "<EqBand y=\"1" }) {
        // The temporary stream closes at the end of the statement, so the file is complete before
        // it is loaded. One file is empty, the other ends inside a tag.
        std::ofstream(std::filesystem::path(folder / u"broken.meqb")) << broken;
        choose("broken.meqb");
        EXPECT_THROW(window.LoadFromFile(), MException);
        // Loading must fail before it touches the band, so the gain set above is still there.
        EXPECT_EQ(band.gain, -3);
    }
    choose("snare.meqb");
    window.LoadFromFile();
    EXPECT_EQ(band.gain, 6);
}

TEST_F(Bands, MetersKeepTheirExtremesUntilTheUserChangesTheBand)
{
    const auto getLevel = [&] {
        return dynamic_cast<MBarMeter&>(*Find("Level").FindControl("Channel0")).GetTextButton()->GetContent().GetText();
    };
    effect.GetBand(2).Change([](BandPoint& edited) { edited.dynamics.depth = -12; });
    session.Play(500);
    OpenWindow();
    session.Play(200);
    const MString loudest = getLevel();
    EXPECT_NE(loudest, "silence");

    session.input = [] { return 0.f; };
    // Long enough for a level that merely falls slowly to be gone, so what remains is the stored
    // extreme.
    session.Play(60000);
    // Automation changes the same band but must not clear the extremes. The frequency typed
    // further down must.
    plugin.SetParameter(session.FindParameter("Equalizer band 3 - Frequency 3"), 0.4);
    session.Play(100);
    EXPECT_EQ(getLevel(), loudest) << "automation has reset it";
    Enter("x", "500");
    session.Play(100);
    EXPECT_EQ(getLevel(), "silence");
}

TEST_F(Bands, MonitoringAndMeteringEndHoweverTheWindowsGo)
{
    // The frame is shown again at once, so what ended must have ended while it was hidden.
    const auto hideFrame = [&] {
        session.GetFrame().Hide();
        Wait(100);
        session.GetFrame().Show();
    };
    const std::pair<const char*, std::function<void()>> ways[] = {
        { "Ok", [&] { Click(Find("okbutton")); } },
        { "Escape", [&] { Press(MKey::Escape); } },
        { "a hidden frame", hideFrame },
        { "a closed editor", [&] { session.CloseEditor(); } },
    };
    for (const auto& [why, leave] : ways) {
        session.OpenEditor();
        OpenWindow();
        EXPECT_EQ(listening.meteredBand, 2);
        // Monitoring starts inside the modal window, and leave has to close that window, or the
        // click that opens it would not return.
        InModalLoop([&, leave = leave] {
            ClickCaptionButton(Find("Band-pass"), "Monitor");
            EXPECT_EQ(listening.monitoredBand, 2);
            leave();
        });
        ClickCaptionButton(Find("Dynamics"), "Advanced");
        EXPECT_EQ(listening.monitoredBand, -1) << why;
        // Also closes the editor for the ways that left it open. Metering belongs to the band's
        // window and must end with it.
        session.CloseEditor();
        EXPECT_EQ(listening.meteredBand, -1) << why;
    }
}

TEST_F(Bands, MonitoringEndsWhenItsWindowIsMinimizedWithTheHosts)
{
    RightClick(Find("type3"));
    ClickCaptionButton(Find("Band-pass"), "Monitor");
    Wait(100);
    EXPECT_EQ(listening.monitoredBand, 2);
    // Minimizes the system window directly, with no call to the plugin's own window, as happens
    // when the host's windows are minimized.
    Find("Band-pass").GetTopLevel().GetSystemWindow()->Minimize();
    Wait(100);
    EXPECT_EQ(listening.monitoredBand, -1);
}

TEST_F(Bands, EditorAndWindowsFitASmallLaptop)
{
    constexpr MSize room = { 1280, 672 };
    constexpr int hostFrame = 31;
    GetSystem().workAreas = { MRect::OfSize(room) };
    MEditorWindow& editor = dynamic_cast<MEditorWindow&>(Find("Bands").GetWindow());
    const auto expectFitAndClose = [&](const char* name) {
        const MSize size = Find(name).GetSize();
        EXPECT_TRUE(size.width <= room.width && size.height <= room.height) << name << ": " << size.height;
        // Escape closes the window, so that the next one opens on its own.
        Press(MKey::Escape);
    };
    for (const MEditorMode mode : { MEditorMode::Knobs, MEditorMode::Sliders, MEditorMode::Buttons }) {
        SCOPED_TRACE(static_cast<int>(mode));
        editor.GetTopLevel().options.editorMode = mode;
        // The mode is a choice made when the editor is built, so it has to be built again.
        editor.RecreateEditor();
        Wait(1000);
        // The host's frame takes its height from the same screen, so the smallest editor must
        // leave room for it.
        EXPECT_LE(editor.GetMinimalSize().height + hostFrame, room.height);
        OpenWindow();
        expectFitAndClose("EqBandSettingsDynamic");
        Wait(1000);
        RightClick(Find("type3"));
        expectFitAndClose("EqBandAdvancedDynamicSettings");
        Wait(1000);
        // This window is modal, so its check is queued before the click that opens it.
        InModalLoop([&] { expectFitAndClose("AnalyzerSettings"); });
        Click(*Find("Graph").FindControl("Settings"));
    }
}

TEST_F(Bands, ClickElsewhereClosesOnlyTheValueEntryOfAWindowFromTheTable)
{
    const MControlRef window = &OpenWindow();
    window->GetTopLevel().SetPosition({ 900, 0 });
    // Lies outside the editor and covers the point clicked below, so the click goes to another
    // program's window.
    GetSystem().AddForeignWindow("Other", { -100, -100, 50, 50 });
    // The click ends the value entry, which would otherwise keep AskValue waiting.
    InModalLoop([&] { Click(MPoint{ -90, -90 }); });
    Find<MControlValue>("y").AskValue();
    EXPECT_TRUE(window && window->GetTopLevel().IsOpen());
}

TEST_F(Bands, WindowsFromTheGraphCloseAtAClickElsewhere)
{
    const auto& graph = Find<MGraphEditor>("Graph");
    const MRect area = graph.GetGraphArea();
    // The only band that is on in a new instance has its disc in the middle of the graph.
    const Spot disc(graph, { area.left + area.width / 2, area.top + area.height / 2 });
    GetSystem().AddForeignWindow("Other", { -100, -100, 50, 50 });
    // A plain right click opens the band's window, and one with Ctrl the advanced window.
    for (const auto& [control, name] :
        { std::pair(false, "EqBandSettingsDynamic"), { true, "EqBandAdvancedDynamicSettings" } }) {
        RightClick(disc, { .control = control });
        const MControlRef window = &Find(name);
        Click(MPoint{ -90, -90 });
        EXPECT_FALSE(window) << name;
    }
}

TEST_F(Bands, MemoryMayRunOutWhileAWindowOpensAndCloses)
{
    const std::size_t windows = GetWindows().GetWindows().size();
    // Found before the shortage begins, so that the test's own search is not what fails.
    const Spot opener = Find("enable3");
    traceHook = [](const MString&) {};
    GetWindows().services.showError = nullptr;
    // Fails one allocation in each round, the first, then the second, and so on with growing
    // steps: 1, 2, 3, 4, 6, 8, 11. The loop ends when a round finishes before its allocation is
    // reached.
    for (long allocation = 1;; allocation += 1 + allocation / 4) {
        bool hasStruck;
        {
            // The shortage lasts for this block, so the cleanup below has memory again.
            const MMemoryShortage shortage(allocation, MMemoryShortage::Kind::Once);
            MGuard("", [&] { RightClick(opener), session.GetEditor().GetTopLevel().CloseOwnedWindows(); });
            hasStruck = shortage.HasStruck();
        }
        // The failure may have come between press and release, or before the windows were closed,
        // so both are made up for here.
        MouseUp(MMouseButton::Right);
        session.GetEditor().GetTopLevel().CloseOwnedWindows();
        Wait(100);
        // Asserts, because a window left over from one round would spoil the counts of those that
        // follow.
        ASSERT_EQ(GetWindows().GetWindows().size(), windows) << allocation;
        ASSERT_EQ(listening.meteredBand, -1) << allocation;
        if (!hasStruck)
            break;
    }
}

TEST_F(Bands, StoppedHostHearsOfASnapshotAtOnce)
{
    Enter("gain3", "6");
    session.recorded.clear();
    // The other snapshot has the gain at 0 dB, so 0.5 must be reported after one update interval,
    // although nothing is playing.
    plugin.OnChangePreset(1);
    Wait(MEditorWindow::updateInterval);
    EXPECT_EQ(std::ranges::count(session.recorded, std::pair(30, 0.5)), 1);
}

TEST_F(Bands, IdleEditorLeavesTheEffectLockAlone)
{
    // Counts the calls and locks nothing, which serves as long as this test is the only user.
    struct CountingLock final : MSynchronizer {
        int Lock(int) override { return ++count, 0; }
        void Unlock() override { }
        int count = 0;
    } counting;
    OpenWindow();
    // Lets the locking that belongs to opening the window pass before the count begins.
    Wait(100);
    MSynchronizer* const real = std::exchange(effect.lock, &counting);
    Wait(10 * MEditorWindow::updateInterval);
    // Has to be put back before the test ends, since the counting lock is gone with this scope
    // while the effect is still used.
    effect.lock = real;
    EXPECT_EQ(counting.count, 0);
}

} // namespace
