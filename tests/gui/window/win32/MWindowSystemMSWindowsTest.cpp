/*
 * Drives the window system on the real desktop, with simulated mouse and key input, messages sent
 * straight to handles, and plain windows that play the host. The fixture shows and activates a
 * recorder, which keeps the last event of each type. Tests inject input, let the waiting messages
 * run, and then compare events, focus, styles or rectangles. Mouse input is given in screen
 * coordinates and arrives relative to the window, so a click at 130, 180 is expected at 30, 80.
 * Several tests take the window out of its host at the end, because destroying a parent destroys
 * its children too.
 */
#include "core/text/MStringList.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/window/MGUITurn.h"
#include "gui/window/MWindow.h"
#include "gui/window/MWindows.h"
#include "gui/window/NativeWindows.h"
#include "gui/window/Rules.h"
#include "gui/window/win32/DPIAwareness.h"
#include "gui/window/win32/Win32Values.h"
#include "platform/os/MSystemSemaphore.h"
#include "tests/support/PrintText.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MFlatStyle.h"
#include "tests/support/gui/PrintGeometry.h"
#include "tools/host/Machine.h"
#include "tools/host/screen/Desktop.h"

#include <gmock/gmock.h>
#include <shlobj.h>

#include <thread>

// Newer versions of Windows have it, and so the headers don't tell of it.
extern "C" HANDLE WINAPI SetThreadDpiAwarenessContext(HANDLE);

using namespace host::desktop;
using host::machine::ServeWindows;

namespace {

// At 100, 100 of the screen; uses all input up and keeps it.
class MRecorder : public MWindow {
public:
    MRecorder()
        : MWindow("", { .size = { 200, 150 }, .position = { 100, 100 } })
    {
        // The expected coordinates rest on the window staying at 100, 100 with the size given
        // above.
        GetTopLevel().options.moveToScreenCenter = false;
        GetTopLevel().options.keepWindowSize = true;
        options.acceptFiles = true;
    }

    HWND GetHandle() const { return static_cast<HWND>(GetTopLevel().GetSystemWindow()->GetSystemHandle()); }

    // The last of its type.
    std::optional<MSystemEvent> Take(MSystemEvent::Type type)
    {
        ServeWindows();
        // Extracting the type hands out each event once: without a new one, the next Take gives
        // nullopt, and value() on that throws and fails the test.
        return events.extract(type) ? std::optional(last[type]) : std::nullopt;
    }

    bool OnDropFiles(const MStringList& paths) override { return dropped = paths, true; }

    MStringList dropped;
    int ticks = 0;

private:
    bool OnEvent(const MSystemEvent& event) override
    {
        events.insert(event.type);
        last[event.type] = event;
        return true;
    }
    void OnTimer() override { ++ticks; }

    std::set<MSystemEvent::Type> events;
    std::map<MSystemEvent::Type, MSystemEvent> last;
};

class Win32 : public testing::Test {
protected:
    Win32()
    {
        window.Show();
        window.Activate();
        ServeWindows();
    }

    // Declared before the window, so that the window system is there first and goes last.
    MWindows windows{ NativeWindows::CreateWindowSystem(), std::make_unique<MFlatStyle>() };
    MRecorder window;
};

HWND CreateFrame(const wchar_t* kind, HWND parent, MSize size)
{
    // An MDICLIENT needs this structure as its creation parameter; for the other kinds it has no
    // effect.
    CLIENTCREATESTRUCT documents = {};
    return CreateWindowExW(0, kind, L"", parent ? WS_CHILD : WS_POPUP, 0, 0, size.width, size.height, parent, nullptr,
        nullptr, &documents);
}

} // namespace

TEST_F(Win32, TranslatesMouseAndKeys)
{
    MoveKey(VK_CONTROL, Move::down);
    Click({ 130, 180 }, Button::right);
    // Control is up again before any message is served, so the event must carry the state from the
    // time of the click.
    MoveKey(VK_CONTROL, Move::up);
    const MSystemEvent press = window.Take(MSystemEvent::RightDown).value();
    EXPECT_EQ(press.position, (MPoint{ 30, 80 }));
    EXPECT_EQ(press.input, (MInputState{ .right = true, .control = true }));

    TurnWheel(-2);
    const MSystemEvent wheel = window.Take(MSystemEvent::MouseWheel).value();
    // Windows reports the wheel in screen coordinates, unlike the buttons, so this position has to
    // be converted separately.
    EXPECT_EQ(wheel.position, (MPoint{ 30, 80 }));
    EXPECT_EQ(wheel.GetWheelSteps(), -2);

    Press('A');
    EXPECT_EQ(window.Take(MSystemEvent::KeyDown).value().key, MKey('A'));
    EXPECT_EQ(window.Take(MSystemEvent::Character).value().character, u'a');

    // A drag goes on outside, where points are negative.
    MoveButton(Button::left, Move::down);
    // The window must see the press and capture the mouse before the pointer leaves, or the
    // release would go to whatever lies at 60, 70.
    ServeWindows();
    MoveMouse({ 60, 70 });
    MoveButton(Button::left, Move::up);
    EXPECT_EQ(window.Take(MSystemEvent::LeftUp).value().position, (MPoint{ -40, -30 }));
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(Win32, EndsADragWhenAnotherWindowTakesTheMouse)
{
    const Window thief({ 20, 20 });
    ServeWindows();
    window.Activate();
    MoveMouse({ 150, 190 });
    MoveButton(Button::left, Move::down);
    ServeWindows();
    ASSERT_TRUE(window.HasCapture());
    // Windows tells the loser of the capture within this call, so the next line needs no serving
    // of messages.
    SetCapture(static_cast<HWND>(thief.Handle()));
    EXPECT_FALSE(window.HasCapture());
    // The window must not answer its loss by releasing the capture, which by now is the thief's.
    EXPECT_EQ(GetCapture(), thief.Handle());
    // Leaves no button pressed for the tests that follow.
    MoveButton(Button::left, Move::up);
}

TEST_F(Win32, TakesDroppedPathsOfAnyLength)
{
    const std::wstring paths = L"C:\\a.wav" + std::wstring(1, L'\0') + L"C:\\" + std::wstring(3000, L'x');
    // GHND fills the block with zeros, and the two extra characters become the double terminator
    // that ends the list. The second path has 3 + 3000 characters, far beyond MAX_PATH.
    const HGLOBAL block = GlobalAlloc(GHND, sizeof(DROPFILES) + (paths.size() + 2) * sizeof(wchar_t));
    auto* drop = static_cast<DROPFILES*>(GlobalLock(block));
    *drop = { sizeof(DROPFILES), {}, FALSE, TRUE };
    // The names follow the header directly, at the offset in its first field; the last field marks
    // them as wide characters.
    std::ranges::copy(paths, reinterpret_cast<wchar_t*>(drop + 1));
    GlobalUnlock(block);

    // By the rules of WM_DROPFILES the receiver frees the block, so the test doesn't.
    SendMessageW(window.GetHandle(), WM_DROPFILES, reinterpret_cast<WPARAM>(block), 0);
    ASSERT_EQ(window.dropped.Count(), 2);
    EXPECT_EQ(window.dropped[0], "C:/a.wav");
    EXPECT_EQ(window.dropped[1].Length(), 3003);
}

TEST_F(Win32, ClosesModelessWindowsOnRequest)
{
    MRecorder dialog;
    dialog.ShowModeless(&window);
    SendMessageW(dialog.GetHandle(), WM_CLOSE, 0, 0);
    EXPECT_FALSE(IsWindowVisible(dialog.GetHandle()));
    EXPECT_EQ(dialog.GetTopLevel().GetModalResult(), MModalValue::Cancel);
}

TEST_F(Win32, LeavesTheWishToQuitToTheHost)
{
    // A quit that arrives during a modal loop must end the dialog as cancelled, yet stay in the
    // queue with its exit code for the host's own loop. Reading WM_QUIT removes it, so neither
    // ShowModal nor ProcessMessages may simply swallow it.
    PostQuitMessage(7);
    EXPECT_EQ(MWindow().ShowModal(&window), MModalValue::Cancel);
    windows.GetSystem().ProcessMessages();
    MSG quit = {};
    // Other messages may come out before the quit; they are dispatched until it turns up or the
    // queue is empty.
    while (PeekMessageW(&quit, nullptr, 0, 0, PM_REMOVE) && quit.message != WM_QUIT)
        DispatchMessageW(&quit);
    EXPECT_EQ(quit.message, UINT(WM_QUIT));
    EXPECT_EQ(quit.wParam, 7u);
}

TEST_F(Win32, WakesUpForAnotherThreadsPost)
{
    MWindow dialog;
    MEvent<MOnNotifyParams> done;
    const MEventSpy closer(done, [&] { dialog.Close(MModalValue::OK); });
    // Declared last, so the thread is joined before the spy, the event and the dialog go away.
    const std::jthread worker([&] {
        // Gives ShowModal time to fall asleep in its loop, so that the post has to wake it.
        Sleep(100);
        done.Post({});
    });
    EXPECT_EQ(dialog.ShowModal(&window), MModalValue::OK);
}

TEST_F(Win32, ReadsTheTitleOfABusyWindow)
{
    MSystemSemaphore shown, read; // the compiler's std::latch may sleep through its end on Windows
    const std::jthread busy([&] {
        const HWND mixer = CreateWindowExW(WS_EX_TOPMOST, L"STATIC", L"Mixer", WS_POPUP | WS_VISIBLE, 400, 100, 50, 50,
            nullptr, nullptr, nullptr, nullptr);
        shown.Release();
        // From here on the thread answers no messages, so a title asked for by sending one to the
        // window would never arrive.
        read.Wait();
        DestroyWindow(mixer);
    });
    shown.Wait();
    MoveMouse({ 425, 125 });
    // An ASSERT would be wrong here: leaving early would skip the release below, and joining the
    // thread would then wait for ever.
    EXPECT_EQ(windows.GetSystem().GetTitleUnderCursor(), "Mixer");
    read.Release();
}

TEST_F(Win32, RunsTimersAndIgnoresForgedOnes)
{
    window.SetTimer(10);
    // No timer has this id; the message must neither do harm nor stop the real timer.
    PostMessageW(window.GetHandle(), WM_TIMER, 0xDEADBEEF, 0);
    // The countdown limits the wait, so a timer that never runs fails the test instead of hanging
    // it.
    Serve([&, left = 500]() mutable { return window.ticks < 3 && --left > 0; });
    EXPECT_GE(window.ticks, 3);
}

TEST_F(Win32, StaysVisibleOnItsWayIntoAHostAndOut)
{
    const Window host({ 300, 300 });
    window.GetTopLevel().SetSystemParent(host.Handle());
    EXPECT_EQ(GetParent(window.GetHandle()), host.Handle());
    EXPECT_TRUE(window.GetTopLevel().IsVisible());
    EXPECT_EQ(window.GetTopLevel().GetRectangle(), (MRect{ 40, 40, 200, 150 }));

    window.GetTopLevel().SetSystemParent(nullptr);
    // SetParent alone doesn't change these styles: on the way out the child style has to go and
    // the popup style come back, with the window still visible.
    EXPECT_EQ(
        GetWindowLongW(window.GetHandle(), GWL_STYLE) & (WS_CHILD | WS_POPUP | WS_VISIBLE), WS_POPUP | WS_VISIBLE);
}

TEST_F(Win32, CountsInThePixelsOfTheHostsWindow)
{
    const auto systemAware = reinterpret_cast<HANDLE>(-2);
    // A window keeps the DPI awareness of the thread at its creation, so switching just around
    // this line gives a host that counts differently from the thread.
    const HANDLE own = SetThreadDpiAwarenessContext(systemAware);
    const Window host({ 300, 300 });
    SetThreadDpiAwarenessContext(own);
    const auto isCountingAsHost = [&] { return DPIAwareness::IsThatOf(static_cast<HWND>(host.Handle())); };
    ASSERT_FALSE(isCountingAsHost());
    {
        const NativeWindows::PixelsOf pixels(host.Handle());
        const MGUITurn opening(MGUITurn::Claim::IfFree);
        EXPECT_TRUE(DPIAwareness::IsThatOf(window.GetHandle()));
    }
    EXPECT_FALSE(isCountingAsHost()) << "the thread is the host's";

    MEvent<MOnNotifyParams> posted;
    // The handler runs later, from ServeWindows, and must count in the host's pixels although the
    // thread around it doesn't.
    const MEventSpy handler(posted, [&] { EXPECT_TRUE(isCountingAsHost()); });
    posted.Post({});
    ServeWindows();
    // Shows that the expectation inside the handler was reached at all.
    EXPECT_EQ(handler.Count(), 1);
}

TEST_F(Win32, KnowsTheModifiersOfAKeyThatHasWaited)
{
    MoveKey(VK_CONTROL, Move::down);
    Press('A');
    MoveKey(VK_CONTROL, Move::up);
    // Take serves the messages only now, with control already up, so asking for the key's present
    // state would miss it.
    EXPECT_TRUE(window.Take(MSystemEvent::KeyDown).value().input.control);
}

TEST_F(Win32, AWindowBesideTheEditorHandsUnusedKeysToTheHost)
{
    Window host({ 300, 300 });
    std::vector<int> keys;
    host.onKey = [&](int code) { keys.push_back(code); };
    window.GetTopLevel().SetSystemParent(host.Handle());
    // A plain window rather than a recorder, which would use up the keys and leave none for the
    // host.
    MWindow beside("", { .owner = &window, .size = { 100, 100 } });
    beside.ShowModeless(&window);
    ServeWindows();
    Press(VK_SPACE);
    Type(u"e"); // as touch keyboards and dictation do
    ServeWindows();
    // Only the real key press may arrive; the "e" that came as text must not turn into a key.
    EXPECT_THAT(keys, testing::ElementsAre(VK_SPACE));
    window.GetTopLevel().SetSystemParent(nullptr);
}

TEST_F(Win32, ADialogHandsOnlySpaceToTheHostAndEndsItsNotes)
{
    Window host({ 300, 300 });
    MWindow dialog("", { .owner = &window, .size = { 100, 100 } });
    std::vector<int> keys, releases;
    host.onKey = [&](int code) { keys.push_back(code); };
    host.onKeyRelease = [&](int code) {
        // Closing on the release of Space ends ShowModal below; if the host never got it, the
        // dialog would stay open.
        releases.push_back(code);
        if (code == VK_SPACE)
            dialog.Close(MModalValue::OK);
    };
    window.GetTopLevel().SetSystemParent(host.Handle());
    MEvent<MOnNotifyParams> shown;
    const MEventSpy typist(shown, [] {
        MoveKey('A', Move::up); // the host has got its press
        Press('Q');
        Press(VK_SPACE);
    });
    // Posted before ShowModal, which blocks, so the typing happens inside the modal loop.
    shown.Post({});
    dialog.ShowModal(&window);
    EXPECT_THAT(keys, testing::ElementsAre(VK_SPACE));
    // The dialog never saw A go down, so its release belongs to a note of the host and is passed
    // on. Q was pressed in the dialog, so the host gets neither its press nor its release.
    EXPECT_THAT(releases, testing::ElementsAre('A', VK_SPACE));
    window.GetTopLevel().SetSystemParent(nullptr);
}

TEST_F(Win32, AltInADragNeverReachesTheHost)
{
    Window host({ 300, 300 });
    std::vector<int> keys;
    // Presses and releases go into the same list, so the two As expected below are one press and
    // one release.
    host.onKey = host.onKeyRelease = [&](int code) { keys.push_back(code); };
    MWindow editor("", { .size = { 100, 100 } });
    editor.Show();
    editor.GetTopLevel().SetSystemParent(host.Handle());
    editor.Activate();
    editor.SetCapture();
    MoveKey(VK_MENU, Move::down);
    ServeWindows();
    editor.ReleaseCapture();
    Press('A');
    // Alt comes up after the drag has ended, yet its release must stay away from the host just as
    // its press did.
    MoveKey(VK_MENU, Move::up);
    ServeWindows();
    EXPECT_THAT(keys, testing::ElementsAre('A', 'A'));
}

TEST(NativeWindows, ResizesAHostsFramesUpToItsDocumentArea)
{
    const HWND main = CreateFrame(L"STATIC", nullptr, { 140, 140 });
    const HWND documents = CreateFrame(L"MDICLIENT", main, { 130, 130 });
    const HWND outer = CreateFrame(L"STATIC", documents, { 110, 125 });
    const HWND inner = CreateFrame(L"STATIC", outer, { 100, 100 });
    NativeWindows::ResizeHostFrames(CreateFrame(L"STATIC", inner, { 100, 100 }), { 400, 300 });
    EXPECT_EQ(GetScreenRectangle(inner).Size(), (MSize{ 401, 301 }));
    // The outer frame keeps its margin around the inner one, 10 by 25: 401 + 10 and 301 + 25.
    EXPECT_EQ(GetScreenRectangle(outer).Size(), (MSize{ 411, 326 }));
    // The MDI client ends the walk upwards; it and the main window around it aren't the plugin's
    // to resize.
    EXPECT_EQ(GetScreenRectangle(documents).Size(), (MSize{ 130, 130 }));
    DestroyWindow(main);
}

TEST(NativeWindows, ResizesACaptionedFrameWithItsBorders)
{
    const HWND frame = CreateWindowExW(
        0, L"STATIC", L"", WS_OVERLAPPEDWINDOW, 0, 0, 200, 200, nullptr, nullptr, nullptr, nullptr);
    NativeWindows::ResizeHostFrames(CreateFrame(L"STATIC", frame, { 100, 100 }), { 400, 300 });
    RECT inside = {};
    GetClientRect(frame, &inside);
    // The client area is measured, since the caption and borders come on top of it.
    EXPECT_EQ(FromRECT(inside).Size(), (MSize{ 401, 301 }));
    DestroyWindow(frame);
}

TEST(NativeWindows, LeaveNoClassRegistered)
{
    wchar_t name[64] = {};
    {
        const MWindows windows(NativeWindows::CreateWindowSystem(), std::make_unique<MFlatStyle>());
        // The name has to be read while the temporary window and its system exist; the lookup
        // below needs it after both are gone.
        ASSERT_TRUE(GetClassNameW(MRecorder().GetHandle(), name, std::size(name)));
    }
    WNDCLASSW description;
    // A class that outlived an unloaded plugin would point to a window procedure that is no longer
    // in memory.
    EXPECT_FALSE(GetClassInfoW(GetModuleHandleW(nullptr), name, &description));
}

TEST_F(Win32, ANewPopupOutlastsFocusThatIsHandedBackLate)
{
    const HWND frame = CreateFrame(L"STATIC", nullptr, { 300, 300 });
    MWindow popup("", { .owner = &window, .closeOnDeactivate = true });
    popup.ShowModeless(&window);
    for (const HWND gainer : { frame, static_cast<HWND>(window.GetTopLevel().GetSystemWindow()->GetSystemHandle()) }) {
        popup.Activate(); // it counts as new for half a second, and a busy machine may need that for the first round
        SetFocus(gainer);
        ServeWindows();
        EXPECT_TRUE(popup.GetTopLevel().IsOpen() && popup.GetTopLevel().IsActive());
    }

    // Twelve rounds of 50 ms make 600 ms, longer than the half second in which the popup counts as
    // new, so by the end it must have given in.
    for (int attempt = 0; attempt < 12; ++attempt) {
        Sleep(50);
        SetFocus(frame);
        ServeWindows();
    }
    EXPECT_FALSE(popup.GetTopLevel().IsOpen()) << "a host that insists on the focus is fought for ever";
    DestroyWindow(frame);
}

TEST_F(Win32, APopupClosesHoweverQuicklyTheEditorIsTapped)
{
    const HWND frame = CreateFrame(L"STATIC", nullptr, { 300, 300 });
    MWindow popup("", { .owner = &window, .closeOnDeactivate = true });
    MEvent<MOnNotifyParams> shown;
    const MEventSpy user(shown, [&] {
        for (int tap = 0; tap < 12; ++tap) {
            Sleep(50);
            SetFocus(frame); // as a press does, whose button is up again by now
            // Sent directly, the message leaves the real button state untouched, so the button
            // already reads as up while the press is handled.
            SendMessageW(window.GetHandle(), WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(5, 5));
            ServeWindows();
        }
        EXPECT_FALSE(popup.GetTopLevel().IsOpen());
        // Ends the modal loop even if the expectation above has failed.
        popup.Close(MModalValue::Cancel);
    });
    shown.Post({});
    popup.ShowModal(&window);
    DestroyWindow(frame);
}

TEST_F(Win32, OwnedWindowBelongsToTheHostsFrameAndSurvivesItsEnd)
{
    const HWND frame = CreateFrame(L"STATIC", nullptr, { 300, 300 });
    window.GetTopLevel().SetSystemParent(frame);
    MRecorder owned;
    int closes = 0;
    On(owned, owned.onClose, [&] { ++closes; });
    owned.ShowModeless(&window);
    // Windows allows no child window as an owner, so the frame around the editor takes that part.
    EXPECT_EQ(GetWindow(owned.GetHandle(), GW_OWNER), frame);

    // Destroying an owner destroys the windows it owns. The owned one must report this as a single
    // close and be able to open again afterwards.
    DestroyWindow(frame);
    ServeWindows();
    EXPECT_EQ(closes, 1);
    owned.ShowModeless(nullptr);
    EXPECT_TRUE(owned.GetTopLevel().IsVisible());
}

TEST_F(Win32, AWindowThatStaysLiesWhereTheHostsFrameDoes)
{
    const Window host({ 300, 300 });
    window.GetTopLevel().SetSystemParent(host.Handle());
    MWindow beside("", { .owner = &window, .size = { 100, 100 } });
    const auto isTopmost = [&] {
        const auto handle = static_cast<HWND>(beside.GetTopLevel().GetSystemWindow()->GetSystemHandle());
        return (GetWindowLongW(handle, GWL_EXSTYLE) & WS_EX_TOPMOST) != 0;
    };
    // Goes up and back down again, so that a topmost style left over from the second round would
    // show in the third.
    for (const HWND layer : { HWND_NOTOPMOST, HWND_TOPMOST, HWND_NOTOPMOST }) {
        SetWindowPos(static_cast<HWND>(host.Handle()), layer, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
        beside.ShowModeless(&window);
        EXPECT_EQ(isTopmost(), layer == HWND_TOPMOST);
        beside.GetTopLevel().Close();
    }
    beside.ShowModeless(nullptr);
    EXPECT_TRUE(isTopmost()) << "nothing else keeps it in sight";
    window.GetTopLevel().SetSystemParent(nullptr);
}

TEST_F(Win32, HandsTheFocusToItsOwnerWhenItGoes)
{
    const Window host({ 300, 300 });
    window.GetTopLevel().SetSystemParent(host.Handle());
    MWindow beside("", { .owner = &window, .size = { 100, 100 } });
    const Window other({ 300, 300 }); // lies next below, as another program's may
    beside.ShowModeless(&window);
    ServeWindows();
    beside.GetTopLevel().GetSystemWindow()->Hide();
    // Left to itself, Windows might activate the next window below. Only top-level windows can be
    // active, so the host is expected here and not the child inside it.
    EXPECT_EQ(GetActiveWindow(), host.Handle());
    window.GetTopLevel().SetSystemParent(nullptr);
}

TEST_F(Win32, KeepsAWindowsRegionWhenItsHandleChanges)
{
    MAlphaMask shape({ 200, 150 });
    // The only covered pixel, so the region's box must be 1 by 1 at 7, 9.
    shape.SetCoverage(7, 9, 255);
    MSystemWindow& native = *window.GetTopLevel().GetSystemWindow();
    native.SetRegion(shape);
    native.SetSystemParent(nullptr);
    RECT bounds = {};
    GetWindowRgnBox(window.GetHandle(), &bounds);
    EXPECT_EQ(FromRECT(bounds), (MRect{ 7, 9, 1, 1 }));
    native.SetRegion({});
    // ERROR is the answer for a window without a region, which is what an empty mask must lead to.
    EXPECT_EQ(GetWindowRgnBox(window.GetHandle(), &bounds), ERROR);
}

TEST_F(Win32, DrawsAFocusFrameThatASecondOneTakesAway)
{
    const auto readEdge = [] {
        const HDC screen = GetDC(nullptr);
        // Two neighbouring pixels of the upper edge are compared, as a dotted pattern could leave
        // one of them unchanged.
        const std::pair pixels(GetPixel(screen, 150, 143), GetPixel(screen, 151, 143));
        ReleaseDC(nullptr, screen);
        return pixels;
    };
    const auto before = readEdge();
    windows.GetSystem().DrawFocusFrame({ 120, 140, 80, 60 });
    EXPECT_NE(readEdge(), before);
    windows.GetSystem().DrawFocusFrame({ 120, 140, 80, 60 });
    EXPECT_EQ(readEdge(), before);
}

TEST_F(Win32, EndsItsMainLoopOnceForEachQuit)
{
    windows.GetSystem().Quit();
    // The quit is already waiting, so the loop must return, and it must consume the quit or a
    // later loop would end at once.
    windows.GetSystem().RunMessageLoop();
    MSG next = {};
    EXPECT_FALSE(PeekMessageW(&next, nullptr, WM_QUIT, WM_QUIT, PM_NOREMOVE));
    EXPECT_EQ(windows.GetSystem().GetDescription().name, "Win32 native window-system");
}
