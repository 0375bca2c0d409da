/*
 * Runs two plugin instances and a random user against one in-memory desktop and fails when an
 * edit, a window or a saved state is not as it should be. The constructor puts hooks into global
 * places and the destructor takes them out again. Run alternates Step, which lets the host and the
 * user act, with waiting, in which the desktop handles what was queued. Modal loops and the
 * replaced sleep function call Step too, so steps can nest.
 */
#include "tests/storm/posix/MStorm.h"

#include "core/SharedRandom.h"
#include "core/text/UTF8.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "tests/support/SpoilDocument.h"
#include "tools/session/ShellGestures.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

namespace {

// The functions put into the global hooks capture nothing and find the storm here, so only one
// storm can run at a time.
MStorm* runningStorm = nullptr;
const auto realSleep = MPresetDialogWindows::sleep;
const auto usualTraceHook = traceHook;

std::jthread Repeat(int pauseMilliseconds, std::function<void()> work)
{
    // Destroying the thread asks it to stop and joins it. The stop is noticed after the current
    // call and one pause, at most 400 milliseconds for the longest pause in use.
    return std::jthread([=](const std::stop_token& stop) {
        for (; !stop.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(pauseMilliseconds)))
            EXPECT_NO_THROW(work());
    });
}

} // namespace

// The user and the storm draw from neighbouring seeds, so that they don't make the same choices.
MStorm::MStorm(const Setup& setup)
    : setup(setup)
    , user(desktop, MString(userData / u"files"), setup.seed)
    , dice(setup.seed + 1)
{
    // Documents go there, and no browser or mail program is found.
    setenv("HOME", ToUTF8(MString(userData.GetPath())).c_str(), 1);
    setenv("PATH", "/nowhere", 1);
    {
        MEditorSession session(desktop);
        // The second name holds characters that XML must escape, so the presets exercise that as
        // well.
        WriteActivePresets(session, { "Warm", "<b&", "Bright" });
    }
    MWindows& windows = desktop.GetWindows();
    windows.stateFolder = MString(userData.GetPath());
    windows.services.showError = [this, show = windows.services.showError](MControl& control, const MString& message) {
        // Errors shown while a shortage is set up are left out of the tally, but still reach the
        // former handler.
        if (!shortage)
            ++errors[ToUTF8(message)];
        show(control, message);
    };

    MSystemClock::Replace(&clock);
    runningStorm = this;
    traceHook = [](const MString& text) {
        if (!runningStorm->setup.isShortOfMemory)
            ADD_FAILURE() << ToUTF8(text);
    };
    // Code that would sleep behind a progress window takes a step instead. Closing the editors
    // there, always once the storm is over, happens while that code is still running.
    MPresetDialogWindows::sleep = [](int) {
        runningStorm->Step();
        if (runningStorm->IsOver() || runningStorm->dice.OneIn(100))
            for (const auto& instance : runningStorm->instances)
                instance->CloseEditor();
    };
    for (const int x : { 10, 960 })
        instances.push_back(std::make_unique<MStormInstance>(desktop, MPoint{ x, 10 }, dice.Below(1'000'000)));
    SharedRandom::Seed(setup.seed);
}

MStorm::~MStorm()
{
    // The shortage ends first, so that taking things down can allocate. The instances go before
    // the windows are counted, as any window left then has outlived its plugin.
    shortage.reset();
    instances.clear();
    desktop.Settle();
    for (const MControl* window : desktop.GetWindows().GetWindows())
        ADD_FAILURE() << typeid(*window).name() << " has outlived its plugin";
    MPresetDialogWindows::sleep = realSleep;
    traceHook = usualTraceHook;
    MSystemClock::Replace(nullptr);
}

bool MStorm::IsOver() const
{
    // A failure ends the storm at once. Otherwise the slower limit counts: if 1000 steps are done
    // after 20 of 60 seconds, it goes on for another 40.
    return testing::Test::HasFailure()
        || (steps >= setup.steps && std::chrono::steady_clock::now() - start >= std::chrono::seconds(setup.seconds));
}

void MStorm::Run()
{
    // Leaving Run stops and joins these threads. They refer to the elements of instances, which
    // must not change until then.
    std::vector<std::jthread> threads;
    if (setup.hasThreads) {
        for (const auto& instance : instances) {
            threads.push_back(Repeat(10, [&instance] { instance->PlayBlock(); }));
            threads.push_back(Repeat(400, [&instance] { instance->SaveOrLoad(); }));
        }
    }
    desktop.InModalLoop([this] { StepInModalLoop(); });
    while (!IsOver()) {
        Step();
        desktop.Wait(dice.Below(25));
        // The shortage is counted and lifted before the checks, which need memory themselves.
        shortages += shortage && shortage->HasStruck();
        shortage.reset();
        for (const auto& instance : instances) {
            // An edit may stay open when an allocation has failed, so the editor gets one update
            // interval to end it.
            if (setup.isShortOfMemory && instance->HasOpenEdits())
                desktop.Wait(MEditorWindow::updateInterval);
            EXPECT_TRUE(user.IsHolding() || !instance->HasOpenEdits()) << "an edit is open at step " << steps;
        }
        if (dice.OneIn(150))
            ExpectNothingLeftAfterClosing();
    }
    ExpectNothingLeftAfterClosing();
}

void MStorm::StepInModalLoop()
{
    shortages += shortage && shortage->HasStruck();
    shortage.reset();
    // The handler registers itself anew on each call, so that the next turn of a modal loop, or a
    // loop inside this one, is served as well.
    desktop.InModalLoop([this] { StepInModalLoop(); });
    if (dice.OneIn(4))
        desktop.Wait(MEditorWindow::updateInterval);
    if (!IsOver())
        return Step();
    // Once the storm is over, the editors close first. A dialog that still runs its loop after
    // that is a failure, and is cancelled so that the loop can return.
    for (const auto& instance : instances)
        instance->CloseEditor();
    if (MControl* dialog = desktop.GetSystem().GetInnermostModal()) {
        EXPECT_FALSE(dialog->GetTopLevel().IsModalLoopRunning()) << "a dialog has outlived its editor";
        dialog->Close(MModalValue::Cancel);
    }
}

void MStorm::Step()
{
    shortage.reset();
    ++steps;
    clock.milliseconds += MClicks::closingTime;
    for (const auto& instance : instances)
        ActAsHost(*instance);
    if (dice.OneIn(15))
        SpoilClipboard();
    if (dice.OneIn(40))
        SpoilStateFile();
    user.Act();
    if (setup.isShortOfMemory && dice.OneIn(3)) {
        using enum MMemoryShortage::Kind;
        // The user's input is only queued by now, so the shortage mostly strikes while it is
        // handled. The places are spread by magnitude: a fraction of 0.5 gives allocation 141 of
        // up to 20,000.
        shortage.emplace(dice.AnyMagnitude(20'000), dice.OneIn(3) ? Lasting : Once);
    }
}

void MStorm::ActAsHost(MStormInstance& instance)
{
    if (dice.OneIn(3))
        instance.BringBack();
    if (dice.OneIn(200))
        instance.Disturb();
    if (dice.OneIn(20))
        instance.Idle();
    // The threads started in Run do the rest in that case.
    if (setup.hasThreads)
        return;
    instance.PlayBlock();
    if (dice.OneIn(40))
        instance.SaveOrLoad();
}

void MStorm::ExpectNothingLeftAfterClosing()
{
    SCOPED_TRACE(steps);
    for (const auto& instance : instances)
        instance->CloseEditor();
    desktop.Settle();
    for (const MControl* window : desktop.GetWindows().GetWindows())
        EXPECT_FALSE(window->GetTopLevel().IsVisible()) << ToUTF8(window->GetName()) << " has outlived its editor";
    EXPECT_FALSE(desktop.GetWindows().GetForcedCursor());
    for (const auto& instance : instances) {
        instance->ExpectNoListening();
        instance->ExpectStateToSurviveReloading();
    }
}

// The clipboard holds one format at a time, and raises for the others.
void MStorm::SpoilClipboard()
{
    MClipboard& clipboard = desktop.GetWindows().GetClipboard();
    // The guard is inside the loop, so a format that raises doesn't keep the others from being
    // tried.
    for (const char* format : { "EqBand", "CorvaneColor", "CorvaneMultiParameter", "MAudioPluginSettings" })
        MGuard("SpoilClipboard", [&] {
            MXMLElement document = clipboard.GetDocument(format);
            SpoilDocument(document, 5, [&](int limit) { return dice.Below(limit); });
            clipboard.SetDocument(format, document);
        });
}

void MStorm::SpoilStateFile()
{
    std::vector<MString> paths;
    for (const auto& entry : std::filesystem::directory_iterator(userData.GetPath()))
        if (entry.path().extension() == ".winstate")
            paths.emplace_back(entry.path().u16string());
    if (paths.empty())
        return;
    MGuard("SpoilStateFile", [&, path = dice.Pick(paths)] {
        MXMLElement document;
        MXMLParser::ParseFile(document, path);
        SpoilDocument(document, 3, [&](int limit) { return dice.Below(limit); });
        MXMLWriter::SaveFile(document, path);
    });
}

void MStorm::Report(std::ostream& out) const
{
    out << "Seed " << setup.seed << ": " << steps << " steps, " << shortages << " shortages of memory\n";
    user.Report(out);
    for (const auto& [message, count] : errors)
        out << count << " times the error: " << message << "\n";
}
