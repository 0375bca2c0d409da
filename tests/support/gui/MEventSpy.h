#pragma once

#include "core/events/MEvent.h"

#include <functional>

// Keeps what an event delivers, and may do something each time: `MEventSpy clicks(button.onClick);`
template <typename Params>
class MEventSpy : public MEventTarget {
public:
    explicit MEventSpy(MEvent<Params>& event, std::function<void()> action = {})
        : action(std::move(action))
    {
        event.Connect(this, &MEventSpy::Receive);
    }

    int Count() const { return static_cast<int>(received.size()); }

    std::vector<Params> received;

private:
    void Receive(const Params& params)
    {
        received.push_back(params);
        if (action)
            action();
    }

    std::function<void()> action;
};
