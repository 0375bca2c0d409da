#pragma once

// A scoped claim to be the GUI thread. One thread at a time owns the windows, but not always the same one: hosts ask
// for an editor's size on a thread that loads projects, or start a new thread whenever they open one.
class MGUITurn {
public:
    enum class Claim {
        IfOwn, // granted only on the thread that owns the windows already
        IfFree, // takes the windows over once the other thread's turns have ended, waiting briefly for that
        Lasting, // like IfFree, but held for as long as something is shown, so other threads don't wait for it
    };

    explicit MGUITurn(Claim claim);
    ~MGUITurn();
    MGUITurn(const MGUITurn&) = delete;
    MGUITurn& operator=(const MGUITurn&) = delete;

    // False when the claim was refused because another thread owns the windows.
    explicit operator bool() const { return granted; }
    // Whether this thread owns the windows. The answer is reliable only during a turn.
    static bool IsGUIThread();

private:
    bool Begin();
    void End();

    const Claim claim;
    bool granted = false;
};
