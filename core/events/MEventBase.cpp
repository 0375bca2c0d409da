#include "core/events/MEventBase.h"

#include <algorithm>

MEventBase::Firing::Firing(MEventBase* event)
    : event(event)
    , outer(event->innermost)
{
    event->innermost = this;
}

MEventBase::Firing::~Firing()
{
    if (event != nullptr)
        event->innermost = outer;
}

MEventBase::~MEventBase()
{
    for (Firing* firing = innermost; firing != nullptr; firing = firing->outer)
        firing->event = nullptr;
}

void MEventBase::Link(MEventTarget* target)
{
    if (std::find(target->events.begin(), target->events.end(), this) == target->events.end())
        target->events.push_back(this);
}

void MEventBase::Unlink(MEventTarget* target)
{
    std::erase(target->events, this);
}

void MEventBase::KeepPlaces(std::size_t removedHandler)
{
    for (Firing* firing = innermost; firing != nullptr; firing = firing->outer)
        if (removedHandler < firing->next)
            --firing->next;
}
