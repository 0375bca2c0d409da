/*
 * Drives a built plugin library in real windows, once for each format, and looks at what it leaves
 * behind in the process. The fixture loads probe.dll, creates a plugin from it and puts a host
 * window around that; most tests then act through Play, whose steps run while messages are served.
 * The probe answers through the environment variable PROBE_SAYS, which is cleared by reading, so
 * each expected text covers only the time since the last read. Counts of threads, windows, handles
 * and drawing objects show leaks. The last test runs the editor command instead.
 */
#include "platform/os/MSystemSemaphore.h"
#include "tests/support/MTestFolder.h"
#include "tools/host/Machine.h"
#include "tools/host/commands/EditorScript.h"
#include "tools/host/commands/Program.h"
#include "tools/host/plugin/PluginLibrary.h"

#include <gmock/gmock.h>
#include <windows.h>

#include <tlhelp32.h>

#include <sstream>

using namespace host;
using testing::HasSubstr;

// The finished library in a host's window, used with the real mouse and keyboard.
namespace {

// In the probe's editor.
constexpr Point askButton = { 30, 16 }, slowButton = { 150, 16 }, textField = { 250, 16 };

// Reading clears the variable, so nothing is seen twice. If it isn't set, the zeroed buffer stays
// as it is and the result is "". A text has to fit into 1023 characters.
std::string TakeWhatTheProbeSays()
{
    char text[1024] = {};
    GetEnvironmentVariableA("PROBE_SAYS", text, sizeof text);
    SetEnvironmentVariableA("PROBE_SAYS", nullptr);
    return text;
}

int CountThreads()
{
    // Such a snapshot holds the threads of the whole system, whatever process is asked for, hence
    // the comparison of owners below.
    const HANDLE all = CreateToolhelp32Snapshot(TH32CS_SNAPTHREAD, 0);
    // Thread32First fails unless the structure's size has been filled in.
    THREADENTRY32 thread = { sizeof thread, 0, 0, 0, 0, 0, 0 };
    int count = 0;
    for (bool found = Thread32First(all, &thread); found; found = Thread32Next(all, &thread))
        count += thread.th32OwnerProcessID == GetCurrentProcessId();
    // Left open, each snapshot would be one more handle for CountHandles to find.
    CloseHandle(all);
    return count;
}

// Of the library, also those that only take messages.
int CountWindows()
{
    // A null parent stands for the top-level windows, HWND_MESSAGE for the message-only ones.
    // FindWindowExW goes on behind the window it is given, so null starts each walk and a null
    // result ends it.
    int count = 0;
    for (const HWND parent : { HWND(), HWND_MESSAGE })
        for (HWND window = nullptr; (window = FindWindowExW(parent, window, nullptr, nullptr));) {
            char name[64] = {};
            GetClassNameA(window, name, sizeof name);
            // Only windows of the calling thread count, so this has to be called on the thread
            // that opened the editor.
            count += GetWindowThreadProcessId(window, nullptr) == GetCurrentThreadId()
                && (std::string_view(name).starts_with("MWindow") || std::string_view(name) == "Static");
        }
    return count;
}

// Wine doesn't count them for us, but knows which numbers are in use.
int CountHandles()
{
    // Handles are multiples of 4, so this tries the 2047 numbers from 4 to 0x1FFC. A handle above
    // that isn't seen.
    int count = 0;
    DWORD flags = 0;
    for (std::uintptr_t number = 4; number < 0x2000; number += 4)
        count += GetHandleInformation(reinterpret_cast<HANDLE>(number), &flags);
    return count;
}

// Likewise: the lower half of a handle is its place in a table, and is enough to ask for its type.
int CountDrawingObjects()
{
    // The comparison with 0 makes each object count once; the type itself is a larger number for
    // some, such as 7 for a bitmap.
    int count = 0;
    for (std::uintptr_t number = 1; number < 0x4000; ++number)
        count += GetObjectType(reinterpret_cast<HGDIOBJ>(number)) != 0;
    return count;
}

} // namespace

// One plugin in one host window. Remove leaves both empty, so a test that goes on afterwards has
// to call Insert before it uses them again.
class HostedEditor : public testing::TestWithParam<Format> {
protected:
    HostedEditor()
    {
        // The variable belongs to the process, so what a plugin said in the teardown of an earlier
        // test may still be in it.
        TakeWhatTheProbeSays();
        library.emplace(machine::ProgramFolder() / "probe.dll");
        Insert();
    }

    void Insert()
    {
        plugin = library->Create(GetParam());
        plugin->Start({});
        window.emplace(*plugin);
    }

    // With the editor as it is. The host's window goes last.
    void Remove()
    {
        // The plugin is stopped and closed while the host's window still exists. A dialog of the
        // editor may be open here; it is then cancelled later, when messages are served.
        window->ReleaseEditor();
        plugin->Stop();
        EXPECT_EQ(plugin->Close(), 0);
        window.reset();
        plugin.reset();
    }

    // When the editor has had its time.
    static void Play(const std::vector<std::function<void()>>& steps)
    {
        // The first step runs at once, each further one at least 0.15 seconds after the previous
        // has returned, so seven steps take 0.9 seconds or more. Serving ends right after the last
        // step, which is why effects are checked in a later step than their cause. There must be
        // at least one step.
        const Stopwatch clock;
        std::size_t next = 0;
        desktop::Serve([&, due = 0.0]() mutable {
            if (clock.Seconds() >= due) {
                steps[next++]();
                due = clock.Seconds() + 0.15;
            }
            return next < steps.size();
        });
    }

    static void Click(Point point) { desktop::Click(EditorWindow::ToScreen(point)); }

    static bool IsLibraryUnloadedSoon()
    {
        // Messages are served while waiting, because an open dialog needs them to end and to let
        // go of the library. GetModuleHandleW takes no reference, so asking doesn't keep the
        // library loaded.
        const Stopwatch clock;
        desktop::Serve([&] { return GetModuleHandleW(L"probe.dll") && clock.Seconds() < 10; });
        return !GetModuleHandleW(L"probe.dll");
    }

    // Members are destroyed in reverse order: the window, then the plugin, and last the library
    // that holds the plugin's code.
    std::optional<PluginLibrary> library;
    std::unique_ptr<Plugin> plugin;
    std::optional<EditorWindow> window;
};

INSTANTIATE_TEST_SUITE_P(Formats, HostedEditor, testing::Values(Format::vst2, Format::vst3),
    [](const auto& format) { return format.param == Format::vst2 ? "Vst2" : "Vst3"; });

TEST_P(HostedEditor, CostsNoBlockOfSound)
{
    window->Open(); // before the sound
    std::optional<Playback> playback(std::in_place, *plugin);
    long long blocksBefore = 0;
    Play({ [&] { window->Close(); }, [&] { window->Open(); }, [] {},
        [&] {
            // The count is taken just before the click and compared one step later. After 10
            // blocks, for example, at least 15 must have been played by then, however busy the
            // editor is.
            blocksBefore = playback->CountBlocks();
            Click(slowButton);
        },
        [&] { EXPECT_GT(playback->CountBlocks(), blocksBefore + 4); },
        [&] {
            window->Resize({ 500, 400 });
        },
        [&] { window->Close(); } });
    EXPECT_EQ(playback->CountLostBlocks(), 0);
    playback.reset();

    window->Open(); // after it
    // The size given during playback has survived closing and opening.
    EXPECT_EQ(window->GetWindow().GetSize(), (Size{ 500, 400 }));
    Remove();
    EXPECT_EQ(TakeWhatTheProbeSays(), "laid out;gone;");
}

TEST_P(HostedEditor, LeavesNothingBehind)
{
    // Begins with an inserted plugin and ends with a removed one, so each further use needs an
    // Insert before it.
    const auto use = [&] {
        window->Open();
        Click(textField);
        desktop::Type(u"é");
        machine::ServeWindows();
        window->Resize({ 420, 330 });
        machine::ServeWindows();
        window->Close();
        window->Open();
        machine::ServeWindows();
        ASSERT_EQ(window->GetWindow().GetSize(), (Size{ 420, 330 }));
        Remove();
        // The text is read in the ANSI code page, where é is the single byte E9 in code page 1252.
        ASSERT_EQ(TakeWhatTheProbeSays(), "\xE9;gone;");
    };
    // Windows keeps some things of its own from the first time on.
    ASSERT_NO_FATAL_FAILURE(use());
    // Counted after a first use, with the plugin removed but the library loaded, which is also the
    // state after the last round. A single object lost per use would make a difference of 200.
    const int threads = CountThreads(), handles = CountHandles(), drawingObjects = CountDrawingObjects();
    for (int round = 0; round < 200; ++round) {
        Insert();
        ASSERT_NO_FATAL_FAILURE(use()) << round;
    }
    EXPECT_EQ(CountWindows(), 0);
    EXPECT_EQ(CountThreads(), threads);
    EXPECT_EQ(CountHandles(), handles);
    EXPECT_EQ(CountDrawingObjects(), drawingObjects);
    library.reset();
    EXPECT_FALSE(GetModuleHandleW(L"probe.dll"));
}

TEST_P(HostedEditor, IsClosedUnderItsDialog)
{
    // The editor is closed under the first dialog, which cancels it. The second is answered with
    // Return, so the first must not have left anything that blocks it.
    Play({ [&] { window->Open(); }, [&] { Click(askButton); }, [&] { window->Close(); },
        [&] { EXPECT_EQ(TakeWhatTheProbeSays(), "asking;Probe cancelled;"); }, [&] { window->Open(); }, [] {},
        [&] {
            Click({ askButton.x + 20, askButton.y });
        },
        [] { desktop::Press(VK_RETURN); }, [&] { EXPECT_EQ(TakeWhatTheProbeSays(), "asking;Probe answered;"); },
        [&] { window->Close(); } });
}

TEST_P(HostedEditor, IsRemovedAndUnloadedUnderItsDialog)
{
    Play({ [&] { window->Open(); }, [&] { Click(askButton); },
        [&] {
            // This runs while the dialog's handler hasn't returned yet. Giving up the library here
            // must not unload the code under that handler, so the cancelling and the end of the
            // editor are heard only after Play.
            Remove();
            library.reset();
            EXPECT_EQ(TakeWhatTheProbeSays(), "asking;");
        } });
    EXPECT_TRUE(IsLibraryUnloadedSoon());
    EXPECT_EQ(TakeWhatTheProbeSays(), "Probe cancelled;gone;");
    EXPECT_EQ(CountWindows(), 0);
}

TEST_P(HostedEditor, IsRemovedByAnotherThread)
{
    // Windows lets only the thread that made a window destroy it. The plugin goes on another
    // thread, so this one has to serve messages, as IsLibraryUnloadedSoon does, before its windows
    // can be gone.
    window->Open();
    window->ReleaseEditor();
    std::thread([&] { plugin.reset(); }).join();
    library.reset();
    EXPECT_TRUE(IsLibraryUnloadedSoon());
    EXPECT_EQ(CountWindows(), 0);
}

TEST_P(HostedEditor, OpensAgainAfterTheHostHasDestroyedItsWindowFirst)
{
    Play({ [&] { window->Open(); },
        [&] {
            // DestroyWindow takes the child windows along, so Close comes when the editor's window
            // no longer exists.
            DestroyWindow(static_cast<HWND>(window->GetWindow().Handle()));
            window->Close();
            window->Open();
        },
        [&] { Click(textField); }, [] { desktop::Type(u"a"); }, [&] { window->Close(); } });
    EXPECT_EQ(TakeWhatTheProbeSays(), "a;");
}

TEST_P(HostedEditor, TakesItsDialogAlongWhenTheHostDestroysItsWindow)
{
    Play({ [&] { window->Open(); }, [&] { Click(askButton); },
        [&] { DestroyWindow(static_cast<HWND>(window->GetWindow().Handle())); },
        [&] {
            EXPECT_EQ(TakeWhatTheProbeSays(), "asking;Probe cancelled;");
            window->Close();
        } });
}

TEST_P(HostedEditor, HandsUnusedKeysToTheHostOnceWhetherItHooksThemOrNot)
{
    const auto pressSpace = [] { desktop::Press(VK_SPACE); };
    const auto clickBackground = [] { Click({ 150, 120 }); };
    for (const bool hooks : { false, true, true }) { // a second opening must not meet the hook of the first
        window->hooksKeys = hooks;
        Play({ [&] { window->Open(); }, clickBackground, pressSpace, [] { desktop::Press(VK_RIGHT); },
            [&] { window->Close(); } });
        // Exactly one entry for each key: a key that came by the hook and by the window as well
        // would be here twice. The exchange empties the list for the next round.
        EXPECT_THAT(std::exchange(window->keysForHost, {}), testing::ElementsAre(VK_SPACE, VK_RIGHT)) << hooks;
    }

    window->hooksKeys = false;
    Play({ [&] { window->Open(); }, [] { Click(textField); }, pressSpace, [] { desktop::Press(VK_OEM_PERIOD); },
        [&] { window->Close(); } });
    // The probe says its whole text after each change: first a space, then a space and a period.
    EXPECT_EQ(TakeWhatTheProbeSays(), " ; .;");
    EXPECT_THAT(window->keysForHost, testing::IsEmpty());
}

TEST_P(HostedEditor, TypesNothingOfKeysThatTheHostHolds)
{
    const auto press = [](int key) { return [key] { desktop::MoveKey(key, desktop::Move::down); }; };
    const auto release = [](int key) { return [key] { desktop::MoveKey(key, desktop::Move::up); }; };
    const auto clickBackground = [] { Click({ 150, 120 }); };
    // A is held since before the opening and C since the click on the background, so their repeats
    // in the text field type nothing. B is pressed in the field itself and gives "b", then "bb"
    // with its repeat.
    Play({ press('A'), [&] { window->Open(); }, clickBackground, press('C'), [] { Click(textField); }, press('A'),
        press('C'), release('A'), release('C'), press('B'), press('B'), release('B'), [&] { window->Close(); } });
    EXPECT_EQ(TakeWhatTheProbeSays(), "b;bb;") << "only what is pressed there repeats";
}

TEST_P(HostedEditor, RefusesAWindowThatIsGone)
{
    window.reset();
    // The temporary window is destroyed at the end of this statement, so only its stale handle is
    // left.
    void* const gone = desktop::Window({ 50, 50 }).Handle();
    EXPECT_FALSE(plugin->CreateEditor()->Open(gone));
}

TEST_P(HostedEditor, MovesToTheThreadThatOpensIt)
{
    // One thread has ended, the other lives on without looking for messages.
    Size size;
    std::thread([&] { size = window->GetSize(); }).join();
    // Declared before the thread, which is joined first at the end of the test and waits on done
    // until then. Leaving the test before done.Release() would block in that join, so the checks
    // in between are EXPECT and not ASSERT.
    MSystemSemaphore asked, done;
    int windowsInTheWay = 0;
    const std::jthread idle([&] {
        EXPECT_EQ(window->GetSize(), size);
        const auto count = [](HWND, LPARAM sum) { return ++*reinterpret_cast<int*>(sum), TRUE; };
        EnumThreadWindows(GetCurrentThreadId(), count, reinterpret_cast<LPARAM>(&windowsInTheWay));
        asked.Release();
        done.Wait();
    });
    asked.Wait();
    EXPECT_EQ(windowsInTheWay, 0) << "a program that sends a message to all windows would wait for that thread";

    // In the last step this thread waits in join and serves no messages, so GetSize has to answer
    // the other thread without its help.
    EXPECT_NO_THROW(Play({ [&] { window->Open(); }, [&] { Click(textField); }, [] { desktop::Type(u"a"); },
        [&] { std::thread([&] { EXPECT_EQ(window->GetSize(), size); }).join(); } }));
    Remove();
    library.reset();
    EXPECT_EQ(TakeWhatTheProbeSays(), "a;gone;");
    EXPECT_FALSE(GetModuleHandleW(L"probe.dll"));
    done.Release();
}

TEST(EditorCommand, UsesTheProductsEditorAndSavesItsPicture)
{
    const MTestFolder folder;
    const std::filesystem::path picture = std::filesystem::path(folder.GetPath()) / "editor.png";
    std::ostringstream out;
    const std::vector<std::string> words
        = { "editor", "--do", "resize 1100,700", "--do", "double-click 130,220", "--picture", picture.string() };
    ASSERT_EQ(RunProgram(words, out, out), 0) << out.str();

    // The output has a part for each format, and the second begins at "VST 3". Both must contain
    // all the texts, so one format can't stand in for the other.
    const std::size_t second = out.str().find("VST 3");
    for (const std::string& format : { out.str().substr(0, second), out.str().substr(second) })
        for (const char* text : { "closes at 1100 x 700", " 0 lost", "band 1 - Enable 1 to 1 (On)" })
            EXPECT_THAT(format, HasSubstr(text));
    EXPECT_GT(std::filesystem::file_size(picture), 10'000u);
}
