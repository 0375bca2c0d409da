#pragma once

#include "core/events/MEventTarget.h"

#include <cstddef>

class MEventProcessor;

// The base of all events, whatever their parameters are. An event is a target itself, so that it can be chained to
// another one.
class MEventBase : public MEventTarget {
public:
    MEventBase() = default;
    ~MEventBase() override;
    MEventBase(const MEventBase&) = delete;
    MEventBase& operator=(const MEventBase&) = delete;

    // Delivers the oldest notification that was posted through this processor.
    virtual void FireQueued(MEventProcessor& processor) = 0;
    // Forgets what was posted and isn't delivered yet.
    virtual void ClearQueue() = 0;
    // Drops all handlers of a target.
    virtual void Disconnect(MEventTarget* target) = 0;

protected:
    // One delivery in progress: an iteration over the handlers that stays valid when a handler connects or disconnects
    // others, or destroys the event.
    struct Firing {
        explicit Firing(MEventBase* event);
        ~Firing();
        Firing(const Firing&) = delete;
        Firing& operator=(const Firing&) = delete;

        MEventBase* event; // null once the event is destroyed
        std::size_t next = 0; // index of the next handler to call
        Firing* outer; // the enclosing delivery, when a handler fires the same event again
    };

    // Event and target point at each other while at least one handler connects them.
    void Link(MEventTarget* target);
    void Unlink(MEventTarget* target);
    // Adjusts the index of every delivery in progress after a handler has been removed from the list.
    void KeepPlaces(std::size_t removedHandler);

private:
    Firing* innermost = nullptr;
};
