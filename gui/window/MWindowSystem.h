#pragma once

#include "core/MObject.h"
#include "gui/window/MErrorReporter.h"
#include "gui/window/MSystemWindow.h"
#include "gui/window/MWindowSetup.h"
#include "gui/window/input/MClicks.h"

#include <atomic>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

class MBitmap;
class MClipboard;
class MStringList;
class MTopLevel;

// The layer between controls and a platform's windows. Message handling is written here, once; a platform implements
// the pure virtual functions and translates its messages into calls of On... Everything but RequestForceExecuteEvents
// is for the GUI thread.
class MWindowSystem {
public:
    virtual ~MWindowSystem();

    // ---- What a platform supplies

    struct Description {
        MString name;
        MString notice;
    };
    virtual Description GetDescription() const = 0;
    // Capabilities of a platform. The toolkit relies on every platform having both.
    struct Capabilities {
        bool tracksMouseLeave = true;
        bool resizesLive = true; // a drag applies every new rectangle at once
    };
    virtual Capabilities GetCapabilities() const { return {}; }

    virtual std::unique_ptr<MSystemWindow> CreateSystemWindow(
        MControlRef window, const MWindowSetup& setup, const MRect& rectangle)
        = 0;
    // The work area of the monitor nearest to a point, or of the primary monitor.
    virtual MRect GetWorkArea(std::optional<MPoint> point = {}) const = 0;
    virtual MPoint GetCursorScreenPosition() const = 0;
    virtual void SetCursorScreenPosition(MPoint position) = 0;
    virtual MInputState GetInputState() const = 0;
    virtual bool IsHeld(MKey key) const = 0;
    virtual int GetDoubleClickTime() const { return 500; } // milliseconds from one press to the next
    // How many milliseconds ago the user did what is being handled. That may have waited while a window opened, or
    // while the host was busy.
    virtual std::uint32_t GetInputDelay() const { return 0; }
    // Null when another program's window is in front.
    virtual MControl* GetForegroundControl() const = 0;
    virtual MString GetTitleUnderCursor() const = 0; // the title of the window under the mouse, ours or the host's
    virtual MClipboard& GetClipboard() = 0;
    // Has OnTick called at this interval; 0 stops it.
    virtual void SetTicker(int milliseconds) = 0;
    // Inverts a frame of four pixels on the screen, over whatever is there; a second call takes it away again.
    virtual void DrawFocusFrame(const MRect& frame) = 0;
    // Cancels all modal loops, and then ends the thread's main loop.
    virtual void Quit() = 0;
    // Moves the windows to the calling thread, on platforms where a window belongs to the thread that made it, and to
    // the pixels in which that counts. It is called while no other thread has a turn (MGUITurn).
    virtual void MoveToThisThread() { }

    // ---- Loops (MWindowSystem.cpp)

    // The main loop of a program that has no host. It runs until Quit is called.
    void RunMessageLoop();
    // Keeps the windows responsive during long work. It handles pending messages, but only a limited run of timers and
    // paints.
    int ProcessMessages();
    // Like ProcessMessages, for one window and those that it owns. All others only repaint, and posted events wait: no
    // handler can start other work, or destroy what this work depends on.
    void ProcessMessagesOf(MControl& window);
    // Runs the message loop until the window is closed, hidden or destroyed, or the host wants to quit.
    void RunModal(MControlRef window);
    // Marks a window as the innermost modal one for a scope.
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
    // Delivers the posted events. An exception in one handler doesn't keep the others from running.
    void ProcessPosted();
    // Wakes the GUI thread to deliver posted events. Any thread may call it, and every post does; requests are
    // coalesced.
    void RequestForceExecuteEvents();

    // Whether a handler or a modal loop of ours is on the stack.
    bool IsInsideMessage() const { return depth > 0; }
    // Deletes an object that may be in use further up the stack, once the outermost message is over. The object may own
    // this window system.
    void DeleteAfterMessage(std::unique_ptr<MObject> object);
    // Input of a kind that is switched off reaches no control.
    struct InputFlags {
        bool mouse = true;
        bool keyboard = true;
    };
    void SetInputFlags(InputFlags flags) { inputFlags = flags; }
    // Whether this is a click that has closed a window and goes on to what lay below. It changes no slider, knob or
    // curve there, since the user may only have wanted the window to go. A drag is meant.
    bool IsClosingClick() const { return clicks.IsClosing(); }
    // Keys are ignored for a moment, and one that is held until it is pressed anew, so that they don't answer a
    // question before the user can read it.
    void BeginKeyQuiet(MControlRef question);
    bool AreKeysQuiet(bool isRepeated = false);
    static constexpr int keyQuietTime = 400; // milliseconds
    MClicks clicks{ *this };

    // ---- Messages (MWindowSystemMessages.cpp). None raises an exception, and ids of windows that are gone do nothing.

    // Queued messages. The outermost one ends by delivering posted events and deleting what DeleteAfterMessage holds:
    // afterwards the window, and even this object, may be gone. True when the event was handled.
    bool OnMouse(MControlRef window, const MSystemEvent& event); // with type, position, input and wheelDelta
    // A release counts as handled if its press did, or if that couldn't reach the host.
    bool OnKey(MControlRef window, MSystemEvent::Type type, MKey key, char16_t character = 0, bool isRepeated = false,
        bool reachesHost = true);
    // Whether a key is held whose press none of our windows has used.
    bool IsHeldForHost(MKey key) const;
    void OnMouseLeave(MControlRef window);
    bool OnDropFiles(MControlRef window, const MStringList& paths);
    void OnCloseRequest(MControlRef window);
    void OnTimer(MControlRef control);
    void OnTick();
    void OnWake();

    // Messages that may also arrive in the middle of a call. Events that they post wait for the end of a queued
    // message.
    void OnSize(MControlRef window, MSize size);
    void OnMaximizeRequest(MControlRef window); // the platform's own maximized state is never used
    void OnMouseTaken(MControlRef window); // the capture went to another window, or to the platform for a move
    void OnDestroyedByHost(MControlRef window); // the host has destroyed its window, and this one with it
    void OnFocusGained(MControlRef window);
    void OnFocusLost(MControlRef window, MControlRef gainer);
    // Paints and returns the window's whole picture, from which the platform copies the invalid part; null without one.
    const MBitmap* OnPaint(MControlRef window);

protected:
    enum class Wait { No, ForMessage };
    enum class Dispatched {
        Nothing,
        Background, // a paint, timer or wake-up
        Other,
        Quit, // the host's quit message, which has to stay in the queue or be posted again
    };

    // Dispatches the thread's next message, for whichever window.
    virtual Dispatched DispatchNext(Wait wait) = 0;
    // Removes the quit message from the queue, when the main loop has ended.
    virtual void ForgetQuit() = 0;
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

    // Calls the body only when the control exists.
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
    bool DeliverKey(MControl& window, MSystemEvent::Type type, MKey key, char16_t character, bool isRepeated);
    bool LetsMouseIn(MTopLevel& topLevel, const MSystemEvent& event);

    int depth = 0;
    InputFlags inputFlags;
    MErrorReporter errors;
    MControlRef innermostModal;
    MControlRef onlyServed;
    std::atomic<bool> wakeRequested = false;
    bool isRegainingFocus = false;
    MControlRef unreadQuestion; // for which keys are quiet
    std::uint32_t keysQuietSince = 0;
    std::map<MKey, bool> heldKeys; // and whether they are ours, not the host's
    std::vector<std::unique_ptr<MObject>> waitingForDeletion;
};
