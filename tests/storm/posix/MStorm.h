#pragma once

#include "tests/storm/posix/MStormInstance.h"
#include "tests/storm/posix/MStormUser.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"

#include <chrono>

// A stress test: the editors of two plugins are used at random, while their host acts at random, and the clipboard and
// the windows' state files are corrupted. The steps go on inside modal loops and behind progress windows. The test
// stays inside a folder of its own, starts no program and contacts no server.
class MStorm {
public:
    struct Setup {
        unsigned seed = 1;
        int steps = 0;
        int seconds = 0; // the test runs until both the steps and the seconds are used up
        bool hasThreads = false; // sound and state calls get their own threads, instead of alternating with the user
        bool isShortOfMemory = false; // allocations on the GUI thread fail now and then
    };

    explicit MStorm(const Setup& setup);
    ~MStorm();

    void Run();
    void Report(std::ostream& out) const;

private:
    bool IsOver() const;
    void Step();
    void StepInModalLoop();
    void ActAsHost(MStormInstance& instance);
    void ExpectNothingLeftAfterClosing();
    void SpoilClipboard();
    void SpoilStateFile();

    const Setup setup;
    const std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    const MTestUserData userData;
    MMemoryDesktop desktop;
    // A clock that moves without running timers. The desktop's own clock runs them, which isn't allowed behind a
    // progress window.
    MSystemClock::Reading clock{ 0, MSystemClock::GetUtc(), MSystemClock::GetLocal() };
    MStormUser user;
    MDice dice;
    std::vector<std::unique_ptr<MStormInstance>> instances;
    std::optional<MMemoryShortage> shortage;
    std::map<std::string, int> errors; // how often each error message was shown
    int steps = 0, shortages = 0;
};
