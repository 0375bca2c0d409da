#pragma once

#include "core/MObject.h"

#include <functional>
#include <list>

class MEventBase;

// Hands posted notifications over to the GUI thread, in the order in which they were posted.
class MEventProcessor : public MObject {
public:
    // The process-wide processor, which Post uses unless it is given another.
    static MEventProcessor& GetGlobal();
    // Replaces the process-wide processor. A library that draws into its loader's windows takes the loader's, whose
    // thread then delivers its posts.
    static void ReplaceGlobal(MEventProcessor& processor);

    MEventProcessor() = default;
    ~MEventProcessor() override;
    MEventProcessor(const MEventProcessor&) = delete;
    MEventProcessor& operator=(const MEventProcessor&) = delete;

    // Delivers everything that is posted, also what the handlers post meanwhile. Called by the GUI thread only; a
    // handler may call it again. When a handler raises an exception, the rest stays for the next call.
    void ProcessPosted();

    // Sets the function that makes the GUI thread call ProcessPosted; the window system sets an empty one before it
    // shuts down. The function runs on the posting thread with the global object lock held, so it must not wait. Once
    // SetWakeUp returns, no thread is still inside the old function.
    void SetWakeUp(std::function<void()> newWakeUp);
    // Calls the wake-up function. Every post does, so that delivery doesn't wait for the next window message.
    void Wake();

private:
    template <typename Params, typename Additionals>
    friend class MEvent;
    using Queue = std::list<MEventBase*>;

    Queue posted; // one entry for each posted notification, oldest first
    std::function<void()> wakeUp;
};
