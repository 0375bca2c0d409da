#pragma once

#include "core/threads/MLock.h"

#include <functional>
#include <map>
#include <memory>

// Wraps the values that the editor sends to the host in begin-edit and end-edit calls. A host that records in touch
// mode plays its own curve whenever no edit is open, so all that changes while the mouse is held stays open until that
// gesture ends.
class MHostEdits {
public:
    // The plugin format's three calls to the host. The host may remove the plugin, and this object, inside each of
    // them.
    struct Calls {
        std::function<void()> begin, perform, end;
    };

    void Send(int index, const Calls& calls, bool isInGesture);
    void EndAll() { EndAll(state); }

private:
    struct State {
        MLock lock; // hosts remove plugins on any thread
        std::map<int, std::function<void()>> ends; // the end calls of the open edits, by parameter
    };
    static void EndAll(std::shared_ptr<State> kept);

    const std::shared_ptr<State> state = std::make_shared<State>();
};
