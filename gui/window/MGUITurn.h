#pragma once

// One thread at a time has the windows, and keeps them for as long as it has a turn. It need not always be the same:
// hosts ask for an editor's size on a thread that loads projects, or start a new thread whenever they open one.
class MGUITurn {
public:
    enum class Claim {
        IfOwn, // only on the thread that has the windows already
        IfFree, // takes them over once the other thread's turns have ended, for which it waits a moment
        Lasting, // likewise, for as long as something is shown: nobody waits for its end
    };

    explicit MGUITurn(Claim claim);
    ~MGUITurn();
    MGUITurn(const MGUITurn&) = delete;
    MGUITurn& operator=(const MGUITurn&) = delete;

    // False when another thread has the windows.
    explicit operator bool() const { return granted; }
    // The answer holds only during a turn.
    static bool IsGUIThread();

private:
    bool Begin();
    void End();

    const Claim claim;
    bool granted = false;
};
