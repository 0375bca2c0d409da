#pragma once

#include "core/MObject.h"

#include <deque>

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

    // Called by other threads after a post, so that it doesn't wait for the next window message.
    virtual void Wake() { }

private:
    template <typename Params, typename Additionals>
    friend class MEvent;

    void Add(MEventBase* event) { posted.push_back(event); }
    void Remove(MEventBase* event) { std::erase(posted, event); }

    std::deque<MEventBase*> posted; // an event once for each of its records
};
