#pragma once

#include "tests/storm/posix/MStormInstance.h"
#include "tests/storm/posix/MStormUser.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"

#include <chrono>

// Two plugins whose editors are used at random, while their host does at random what hosts do, and clipboard and
// windows' state files turn hostile. Steps go on inside modal loops and behind progress windows. It stays within a
// folder of its own, starts no program and knows no server.
class MStorm {
public:
    struct Setup {
        unsigned seed = 1;
        int steps = 0;
        int seconds = 0; // goes on until both have passed
        bool hasThreads = false; // for sound and states; without them these take turns with the user
        bool isShortOfMemory = false; // now and then, on the GUI thread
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
    // The desktop's own clock runs timers as it moves, which can't be done behind a progress window.
    MSystemClock::Reading clock{ 0, MSystemClock::GetUtc(), MSystemClock::GetLocal() };
    MStormUser user;
    MDice dice;
    std::vector<std::unique_ptr<MStormInstance>> instances;
    std::optional<MMemoryShortage> shortage;
    std::map<std::string, int> errors; // that the user was shown
    int steps = 0, shortages = 0;
};
