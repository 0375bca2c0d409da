#pragma once

#include "core/events/MEventTarget.h"

#include <cstddef>

class MEventProcessor;

// What every event has in common, whatever its parameters are. An event is a target itself, so that it can be chained
// to another one.
class MEventBase : public MEventTarget {
public:
    MEventBase() = default;
    ~MEventBase() override;
    MEventBase(const MEventBase&) = delete;
    MEventBase& operator=(const MEventBase&) = delete;

    // Delivers the oldest record that was posted through this processor.
    virtual void FireQueued(MEventProcessor& processor) = 0;
    // Forgets what was posted and isn't delivered yet.
    virtual void ClearQueue() = 0;
    // Drops all handlers of a target.
    virtual void Disconnect(MEventTarget* target) = 0;

protected:
    // One walk through the handlers. They may connect and disconnect any of them meanwhile, or destroy the event.
    struct Firing {
        explicit Firing(MEventBase* event);
        ~Firing();
        Firing(const Firing&) = delete;
        Firing& operator=(const Firing&) = delete;

        MEventBase* event; // null once it is destroyed
        std::size_t next = 0; // the handler whose turn comes
        Firing* outer; // a handler may fire the same event again
    };

    // Both sides know each other while at least one handler connects them.
    void Link(MEventTarget* target);
    void Unlink(MEventTarget* target);
    // Those behind a removed handler move up, and so does the place of every walk that has passed it.
    void KeepPlaces(std::size_t removedHandler);

private:
    Firing* innermost = nullptr;
};
