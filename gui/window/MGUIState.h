#pragma once

#include "gui/window/MControlRef.h"
#include "values/MLiveRound.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <unordered_map>

class MEventProcessor;
class MSynchronizer;
class MWindows;

// Everything that the GUI has only once. A library that adopts the state of its loader has no GUI of its own any more:
// its controls stand in the loader's windows, and one queue, one pass and one thread serve them all. So a new variable
// that all controls have to agree on belongs here.
class MGUIState {
public:
    static MGUIState& Get();

    // Two libraries work on each other's objects, so they have to lay them out alike: only equal numbers go together.
    static std::int64_t GetSignature();
    // With null the library returns to its own state. False, and nothing changes, when the two don't share the global
    // object lock, or when this library has windows or controls of its own. The loader has to stay loaded.
    static bool Adopt(MGUIState* lent);

    MWindows* root = nullptr;

    std::unordered_map<MControlRef::Id, MControl*> livingControls;
    MControlRef::Id lastControlId = 0;

    // See MGUITurn.
    std::mutex turnMutex; // never held while anything is called
    std::atomic<std::thread::id> guiThread;
    int turns = 0;
    std::atomic<int> lastingTurns = 0;

private:
    MGUIState();
    static MGUIState& GetOwn();

    // What the folders below the toolkit have only once.
    MSynchronizer& (*const getObjectLock)();
    MEventProcessor& events;
    MLiveRound::State& liveRound;
};
