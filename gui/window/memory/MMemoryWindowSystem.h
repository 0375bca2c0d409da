#pragma once

#include "core/text/MStringList.h"
#include "gui/window/MWindowSystem.h"
#include "gui/window/memory/MMemoryWindow.h"
#include "io/MMemoryClipboard.h"
#include "platform/os/MSystemClock.h"

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>

// Windows without a screen, for tests and pictures; MMemoryDesktop is the handy way to use it. Messages come in the
// order of Windows: the wake-up, then input, then one paint for each window, then timers. While it lives it is the
// system's clock, and time passes only when it is told to.
class MMemoryWindowSystem : public MWindowSystem {
public:
    MMemoryWindowSystem();
    ~MMemoryWindowSystem() override;

    Description GetDescription() const override { return { "Memory window-system", "Windows without a screen." }; }
    std::unique_ptr<MSystemWindow> CreateSystemWindow(
        MControlRef window, const MWindowSetup& setup, const MRect& rectangle) override;
    MRect GetWorkArea(std::optional<MPoint> point = {}) const override;
    MPoint GetCursorScreenPosition() const override { return pointer; }
    void SetCursorScreenPosition(MPoint position) override;
    MInputState GetInputState() const override { return inputState; }
    bool IsHeld(MKey key) const override { return key == heldKey; }
    std::uint32_t GetInputDelay() const override { return inputDelay; }
    MControl* GetForegroundControl() const override;
    MString GetTitleUnderCursor() const override;
    MClipboard& GetClipboard() override { return clipboard; }
    void SetTicker(int milliseconds) override { SetTimer(nullptr, {}, milliseconds); }
    void DrawFocusFrame(const MRect&) override { } // it has no screen but its windows
    void Quit() override { quitPending = true; }

    // Input waits in the queue, for whichever loop runs next. Points are on the screen.
    void QueueMoveTo(MPoint position);
    void QueueMoveBy(MPoint delta);
    void QueueButton(MSystemEvent::Type type); // a press, release or double click
    void QueueWheel(int delta);
    void QueueModifiers(MInputState modifiers);
    void QueueKey(MSystemEvent::Type type, MKey key, char16_t character = 0);
    void QueueDrop(MStringList paths);
    void QueueCloseRequest(MControlRef window);
    void QueueQuit();
    // Queues a step for a modal loop, which runs one each time that it is idle.
    void QueueModalStep(std::function<void()> step);

    // Dispatches messages until none is left.
    void RunUntilIdle();
    void AdvanceClock(int milliseconds);
    int GetMilliseconds() const { return static_cast<int>(clock.milliseconds); }

    // Adds another program's window behind all of ours. Its GetSystemHandle can serve as a host's window.
    MMemoryWindow& AddForeignWindow(MString title, const MRect& rectangle);
    MBitmap ComposeScreen(const MRect& area) const;
    MRect GetUsedArea() const; // the bounding rectangle of all windows on the screen

    MStdCursor GetShownCursor() const { return cursor; }
    bool IsQuitPending() const { return quitPending; }
    // For tests: modal loops that were cancelled because nothing would have ended them, and steps that no loop has run.
    int CountStuckLoops() const { return stuckLoops; }
    int CountUnusedModalSteps() const { return static_cast<int>(modalSteps.size()); }

    std::vector<MRect> workAreas = { { 0, 0, 1920, 1040 } }; // one for each monitor, the primary one first
    std::uint32_t inputDelay = 0; // milliseconds that a busy host takes to pass on a click
    int patience = 0; // real milliseconds for which an idle modal loop waits for another thread's post

protected:
    Dispatched DispatchNext(Wait wait) override;
    void ForgetQuit() override { quitPending = false; }
    void SendForceExecuteEvents() override;

private:
    friend class MMemoryWindow;

    struct Timer {
        MMemoryWindow* window; // null for the ticker
        MControlRef control;
        int interval;
        int due;
    };

    Dispatched DispatchWaiting();
    bool DispatchPointerChange();
    bool DispatchTimer();
    bool TakeWakeUp(int realMilliseconds);
    bool Idle();

    void SendMouse(MSystemEvent::Type type, int wheelDelta = 0);
    MMemoryWindow* FindWindowAt(MPoint point) const;
    std::vector<MMemoryWindow*> ListFromBackToFront() const;
    void SetFocus(MMemoryWindow* window);
    void Withdraw(MMemoryWindow& window);
    void Forget(MMemoryWindow& window);
    void SetTimer(MMemoryWindow* window, MControlRef control, int milliseconds);

    std::vector<MMemoryWindow*> windows; // the one that was activated last is last
    MMemoryWindow* focused = nullptr;
    MMemoryWindow* capturing = nullptr;
    MMemoryWindow* lastPointedAt = nullptr;
    MPoint pointer = { 1919, 1079 };
    MInputState inputState;
    MKey heldKey = MKey::None;
    MStdCursor cursor = MStdCursor::Arrow;
    MMemoryClipboard clipboard;

    std::deque<std::function<void()>> input;
    std::deque<std::function<void()>> modalSteps;
    std::vector<Timer> timers;
    MSystemClock::Reading clock;
    int idleTime = 0; // how long a modal loop has had nothing but timers
    int stuckLoops = 0;
    bool quitPending = false;

    std::mutex wakeMutex;
    std::condition_variable woken;
    bool wakePending = false;

    std::vector<std::unique_ptr<MMemoryWindow>> foreignWindows;
};
