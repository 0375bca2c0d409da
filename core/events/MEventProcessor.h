#pragma once

#include "core/MObject.h"

#include <functional>
#include <list>

class MEventBase;

// Hands posted notifications over to the GUI thread, in the order in which they were posted.
class MEventProcessor : public MObject {
public:
    // The one that the system posts through.
    static MEventProcessor& GetGlobal();

    MEventProcessor() = default;
    ~MEventProcessor() override;
    MEventProcessor(const MEventProcessor&) = delete;
    MEventProcessor& operator=(const MEventProcessor&) = delete;

    // Delivers everything that is posted, also what the handlers post meanwhile. Called by the GUI thread only; a
    // handler may call it again. When a handler raises an exception, the rest stays for the next call.
    void ProcessPosted();

    // The window system installs what makes the GUI thread call ProcessPosted, and an empty function before it goes.
    // It is called by the posting thread with the global object lock held, so it must not wait; once this returns, the
    // old one runs nowhere.
    void SetWakeUp(std::function<void()> newWakeUp);
    // Every post does this, so that it doesn't wait for the next window message.
    void Wake();

private:
    template <typename Params, typename Additionals>
    friend class MEvent;
    using Queue = std::list<MEventBase*>;

    Queue posted; // an event once for each of its records
    std::function<void()> wakeUp;
};
