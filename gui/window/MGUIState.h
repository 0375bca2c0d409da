#pragma once

#include "gui/window/MControlRef.h"
#include "values/MLiveRound.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <unordered_map>

class MEventProcessor;
template <typename Object>
class MImmortal;
class MSynchronizer;
class MWindows;

// The GUI's process-wide state. A library that is loaded by another one can adopt the loader's state: its controls then
// stand in the loader's windows, and share its event queue, its pass and its GUI thread. So any new global variable
// that all controls have to agree on belongs here.
class MGUIState {
public:
    static MGUIState& Get();

    // A number that identifies this build's object layout. Libraries may share a state only if their signatures are
    // equal, since each works on the other's objects.
    static std::int64_t GetSignature();
    // Switches to the loader's state, or with null back to this library's own. Returns false, and changes nothing, when
    // the two libraries don't share the global object lock, or when this one already has windows or controls. The
    // loader has to stay loaded.
    static bool Adopt(MGUIState* lent);

    MWindows* root = nullptr;

    std::unordered_map<MControlRef::Id, MControl*> livingControls;
    MControlRef::Id lastControlId = 0;

    // Which thread is the GUI thread, and how many claims it holds: see MGUITurn.
    std::mutex turnMutex; // never held while anything is called
    std::atomic<std::thread::id> guiThread;
    int turns = 0;
    std::atomic<int> lastingTurns = 0;

private:
    friend class MImmortal<MGUIState>;

    MGUIState();
    static MGUIState& GetOwn();

    // The process-wide objects of core/ and values/, which are adopted along with this state.
    MSynchronizer& (*const getObjectLock)();
    MEventProcessor& events;
    MLiveRound::State& liveRound;
};
