#pragma once

#include "core/MObject.h"
#include "gui/window/MErrorReporter.h"
#include "gui/window/MSystemWindow.h"
#include "gui/window/MWindowSetup.h"
#include "gui/window/input/MSystemEvent.h"

#include <atomic>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

class MBitmap;
class MClipboard;
class MStringList;
class MTopLevel;

// Between controls and the windows of a platform. What happens to a message is written here, once; a platform supplies
// the pure operations and translates its messages into calls of On... Everything but RequestForceExecuteEvents is for
// the GUI thread.
class MWindowSystem {
public:
    virtual ~MWindowSystem();

    // ---- What a platform supplies

    virtual std::unique_ptr<MSystemWindow> CreateSystemWindow(
        MControlRef window, const MWindowSetup& setup, const MRect& rectangle)
        = 0;
    // Of the monitor that is nearest to a point, or of the primary one.
    virtual MRect GetWorkArea(std::optional<MPoint> point = {}) const = 0;
    virtual MPoint GetCursorScreenPosition() const = 0;
    virtual void SetCursorScreenPosition(MPoint position) = 0;
    virtual MInputState GetInputState() const = 0;
    // Null when another program's window is in front.
    virtual MControl* GetForegroundControl() const = 0;
    virtual MString GetTitleUnderCursor() const = 0; // of whoever's window
    virtual MClipboard& GetClipboard() = 0;
    // OnTick at this interval; 0 stops it.
    virtual void SetTicker(int milliseconds) = 0;
    // Where windows belong to the thread that made them. None is shown, and no other thread is at work (MGUITurn).
    virtual void MoveToThisThread() { }

    // ---- Loops (MWindowSystem.cpp)

    // Keeps the windows alive during long work. It handles what is waiting, but no endless stream of timers and paints.
    int ProcessMessages();
    // The same for one window and those that it owns. All others only repaint, and nothing that is posted is delivered:
    // no handler can start other work, or take away what this work stands on.
    void ProcessMessagesOf(MControl& window);
    // Until the window is closed, hidden or destroyed, or the host wants to quit.
    void RunModal(MControlRef window);
    // While one lives, its window is the modal one that has to end first.
    class ModalScope {
    public:
        ModalScope(MWindowSystem& system, MControlRef window)
            : innermost(system.innermostModal)
            , outer(std::exchange(innermost, window))
        {
        }
        ~ModalScope() { innermost = outer; }

    private:
        MControlRef& innermost;
        MControlRef outer;
    };
    MControl* GetInnermostModal() const { return innermostModal.Get(); }
    // Delivers what is posted. One handler's exception doesn't cost the others their turn.
    void ProcessPosted();
    // From any thread; every post calls it. Many requests make one message.
    void RequestForceExecuteEvents();

    // Whether a handler or a modal loop of ours is on the stack.
    bool IsInsideMessage() const { return depth > 0; }
    // For what may be in use further up the stack: it goes when none is any more. It may own this window system.
    void DeleteAfterMessage(std::unique_ptr<MObject> object);
    // Clicks are ignored for a moment, so that the one that closed a menu doesn't hit what lay below.
    void BeginMouseQuiet();
    bool IsMouseQuiet();
    static constexpr int mouseQuietTime = 100; // milliseconds

    // ---- Messages (MWindowSystemMessages.cpp). None raises an exception, and ids of windows that are gone do nothing.

    // Messages of the queue. The outermost one ends by delivering what is posted and deleting what waits for that:
    // afterwards the window, and even this object, may be gone. True when the event was handled.
    bool OnMouse(MControlRef window, const MSystemEvent& event); // with type, position, input and wheelDelta
    bool OnKey(MControlRef window, MSystemEvent::Type type, MKey key, char16_t character = 0);
    void OnMouseLeave(MControlRef window);
    bool OnDropFiles(MControlRef window, const MStringList& paths);
    void OnCloseRequest(MControlRef window);
    void OnTimer(MControlRef control);
    void OnTick();
    void OnWake();

    // Messages that also arrive inside operations. What they post waits for the end of a message of the queue.
    void OnSize(MControlRef window, MSize size);
    void OnMaximizeRequest(MControlRef window); // the platform's own maximized state is never used
    void OnMouseTaken(MControlRef window); // by another window, or by the platform to move this one
    void OnDestroyedByHost(MControlRef window); // along with the host's own
    void OnFocusGained(MControlRef window);
    void OnFocusLost(MControlRef window, MControlRef gainer);
    // The whole picture, of which the invalid part goes to the screen. Null when there is none.
    const MBitmap* OnPaint(MControlRef window);

protected:
    enum class Wait { No, ForMessage };
    enum class Dispatched {
        Nothing,
        Background, // a paint, timer or wake-up
        Other,
        Quit, // the host's: it has to stay in the queue, or be posted again
    };

    // Takes the thread's next message, of whatever window, and lets it be handled.
    virtual Dispatched DispatchNext(Wait wait) = 0;
    // From any thread: has OnWake called on the GUI thread, with or without windows. It must not wait.
    virtual void SendForceExecuteEvents() = 0;

private:
    friend class MWindows;

    // Counts a handler or loop while it is on the stack.
    struct Nesting {
        explicit Nesting(MWindowSystem& system)
            : depth(++system.depth)
        {
        }
        ~Nesting() { --depth; }

        int& depth;
    };

    // Both call the body only when the control exists.
    template <typename Body>
    bool HandleQueued(
        const char* name, MControlRef control, Body&& body, MErrorReporter::Cause cause = MErrorReporter::Cause::User);
    template <typename Body>
    void HandleSent(MControlRef control, Body&& body);
    bool IsServed(const MControl& control) const;
    void EndMessage();
    void EndLoop();
    void DeleteWaiting();

    bool DeliverMouse(MControlRef window, MSystemEvent event);
    bool LetsMouseIn(MTopLevel& topLevel, const MSystemEvent& event);

    int depth = 0;
    MErrorReporter errors;
    MControlRef innermostModal;
    MControlRef onlyServed;
    std::atomic<bool> wakeRequested = false;
    std::optional<std::uint32_t> quietSince;
    std::vector<std::unique_ptr<MObject>> waitingForDeletion;
};
