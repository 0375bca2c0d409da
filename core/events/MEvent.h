#pragma once

#include "core/MException.h"
#include "core/events/MEventBase.h"
#include "core/events/MEventProcessor.h"
#include "core/events/MHandler.h"
#include "core/threads/GlobalObjectLock.h"
#include "core/threads/MLocker.h"

#include <algorithm>

// A notification of one kind, owned by whoever sends it. Receivers connect their member functions; these are called at
// once (Send) or later on the GUI thread (Post), in the order of connection.
//
// Params is a plain record whose first field is "MEventProcessor* processor = nullptr": the processor that it was
// posted through, null when it was sent.
//
// Any thread may post. Everything else happens on the GUI thread, or before other threads know the event.
template <typename Params, typename Additionals = MHandlerNoAdditionals>
class MEvent : public MEventBase {
public:
    using Handler = MHandler<Params, Additionals>;

    MEvent() = default;
    ~MEvent() override;

    // A handler that is connected twice is called twice.
    template <typename Target, typename Class>
    void Connect(Target* target, void (Class::*function)(const Params&))
    {
        ConnectHandler({ target, function });
    }
    void ConnectHandler(const Handler& handler);
    // Forwards every notification of `source` to this event: sent ones at once, posted ones through the same processor.
    void ConnectEvent(MEvent& source) { source.Connect(this, &MEvent::Forward); }
    void Disconnect(MEventTarget* target) override;

    void Send(Params params);
    // Queues the notification for the GUI thread. Returns false, and queues nothing, when no handler would accept it.
    bool Post(MEventProcessor& processor, Params params);
    bool Post(Params params) { return Post(MEventProcessor::GetGlobal(), std::move(params)); }
    // Whether any handler would accept a notification with these parameters.
    bool HasReceiver(Params params = {}) const;

    void FireQueued(MEventProcessor& processor) override;
    void ClearQueue() override
    {
        DropQueued([](const Params&) { return true; });
    }
    // Removes the posted notifications whose parameters meet the condition.
    template <typename Condition>
    void DropQueued(Condition&& condition);

private:
    struct Queued {
        Params params;
        MEventProcessor::Queue::iterator place; // in the queue of params.processor
    };

    void Fire(Params& params);
    void Forward(const Params& params);

    std::vector<Handler> handlers;
    std::list<Queued> queue; // oldest first
};

template <typename Params, typename Additionals>
MEvent<Params, Additionals>::~MEvent()
{
    const MLocker held(GlobalObjectLock::Get());
    ClearQueue();
    for (const Handler& handler : handlers)
        Unlink(handler.target);
}

template <typename Params, typename Additionals>
void MEvent<Params, Additionals>::ConnectHandler(const Handler& handler)
{
    const MLocker held(GlobalObjectLock::Get());
    handlers.push_back(handler);
    try {
        Link(handler.target);
    } catch (...) {
        handlers.pop_back(); // without the link, the handler would outlive its target
        throw;
    }
}

template <typename Params, typename Additionals>
void MEvent<Params, Additionals>::Disconnect(MEventTarget* target)
{
    const MLocker held(GlobalObjectLock::Get());
    for (std::size_t i = handlers.size(); i-- > 0;)
        if (handlers[i].target == target) {
            handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
            KeepPlaces(i);
        }
    Unlink(target);
}

template <typename Params, typename Additionals>
void MEvent<Params, Additionals>::Send(Params params)
{
    params.processor = nullptr;
    Fire(params);
}

template <typename Params, typename Additionals>
void MEvent<Params, Additionals>::Fire(Params& params)
{
    Firing firing(this);
    while (firing.event != nullptr && firing.next < handlers.size()) {
        const Handler handler = handlers[firing.next++]; // a copy, since the handler may disconnect itself
        handler.Call(params);
    }
}

template <typename Params, typename Additionals>
void MEvent<Params, Additionals>::Forward(const Params& params)
{
    if (params.processor == nullptr)
        Send(params);
    else
        Post(*params.processor, params);
}

template <typename Params, typename Additionals>
bool MEvent<Params, Additionals>::HasReceiver(Params params) const
{
    const MLocker held(GlobalObjectLock::Get());
    return std::any_of(
        handlers.begin(), handlers.end(), [&](const Handler& handler) { return handler.Accept(params); });
}

template <typename Params, typename Additionals>
bool MEvent<Params, Additionals>::Post(MEventProcessor& processor, Params params)
{
    const MLocker held(GlobalObjectLock::Get());
    params.processor = &processor;
    if (!HasReceiver(params))
        return false;
    // An entry reaches both queues or neither, also when memory runs out.
    std::list<Queued> added;
    added.push_back({ std::move(params), {} });
    added.back().place = processor.posted.insert(processor.posted.end(), this);
    queue.splice(queue.end(), added);
    processor.Wake();
    return true;
}

template <typename Params, typename Additionals>
void MEvent<Params, Additionals>::FireQueued(MEventProcessor& processor)
{
    std::list<Queued> taken;
    {
        const MLocker held(GlobalObjectLock::Get());
        const auto oldest = std::find_if(
            queue.begin(), queue.end(), [&](const Queued& queued) { return queued.params.processor == &processor; });
        if (oldest == queue.end())
            return;
        processor.posted.erase(oldest->place);
        taken.splice(taken.end(), queue, oldest);
    }
    Fire(taken.front().params);
}

template <typename Params, typename Additionals>
template <typename Condition>
void MEvent<Params, Additionals>::DropQueued(Condition&& condition)
{
    const MLocker held(GlobalObjectLock::Get());
    queue.remove_if([&](const Queued& queued) {
        if (!condition(queued.params))
            return false;
        queued.params.processor->posted.erase(queued.place);
        return true;
    });
}
