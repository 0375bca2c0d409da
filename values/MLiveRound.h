#pragma once

#include <atomic>
#include <cstdint>

// Copies of live records stay as they are for a round, so that code may hold references into them while sound and host
// go on changing the originals. A round ends with every change that a window makes, and before every pass over the
// windows. For the GUI thread.
class MLiveRound {
public:
    struct State {
        std::atomic<std::uint64_t> round = 1;
        std::atomic<void (*)()> requestPass = nullptr; // filled by the window system
    };

    static std::uint64_t Get() { return GetState().round; }
    static void Begin() { ++GetState().round; }

    // Notes a change that other controls may show: they are refreshed after the current window message.
    static void NoteChange()
    {
        Begin();
        ++changeCount;
        if (const auto request = GetState().requestPass.load())
            request();
    }

    // Grows with every change that a window may have made.
    static std::uint64_t GetChangeCount() { return changeCount; }

    static State& GetState() { return *state; }
    // Replaces the process-wide state. A library that draws into its loader's windows takes the loader's.
    static void ReplaceState(State& other) { state = &other; }

private:
    static State own;
    static inline std::atomic<State*> state = &own;
    static inline std::atomic<std::uint64_t> changeCount = 0;
};

inline constinit MLiveRound::State MLiveRound::own;
