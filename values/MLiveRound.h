#pragma once

#include <atomic>
#include <cstdint>

// Copies of live records stay as they are for a round, so that code may hold references into them while sound and host
// go on changing the originals. A round ends with every change that a window makes, and before every pass over the
// windows. For the window thread.
class MLiveRound {
public:
    static std::uint64_t Get() { return round; }
    static void Begin() { ++round; }

    // Notes a change that other controls may show: they are refreshed after the current window message.
    static void NoteChange()
    {
        Begin();
        if (const auto request = requestPass.load())
            request();
    }

    static inline std::atomic<void (*)()> requestPass = nullptr; // filled by the window system

private:
    static inline std::atomic<std::uint64_t> round = 1;
};
