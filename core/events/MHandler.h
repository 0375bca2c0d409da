#pragma once

#include "core/events/MEventTarget.h"

#include <concepts>

// The default for a handler's extra data: none. Shortcut handlers, for example, carry the key that they react to.
struct MHandlerNoAdditionals {
    // Whether the handler is to be called. It may add to the parameters what is meant for this handler alone.
    template <typename Params>
    bool Accept(Params&) const
    {
        return true;
    }
};

// A member function of a receiver. Controls take one in their constructors and connect it to their event.
template <typename Params, typename Additionals = MHandlerNoAdditionals>
struct MHandler : Additionals {
    MEventTarget* target = nullptr;
    void (MEventTarget::*function)(const Params&) = nullptr;

    MHandler() = default;

    template <std::derived_from<MEventTarget> Target, typename Class>
    requires std::derived_from<Target, Class> MHandler(
        Target* target, void (Class::*function)(const Params&), const Additionals& additionals = {})
        : Additionals(additionals)
        , target(target)
        , function(static_cast<void (MEventTarget::*)(const Params&)>(
              static_cast<void (Target::*)(const Params&)>(function)))
    {
    }

    // For a receiver whose first base is another class, the call moves the pointer away from the MEventTarget, as it
    // has to. The sanitizer of g++ takes that for an object of the wrong type.
    __attribute__((no_sanitize("vptr"))) void Call(Params& params) const
    {
        if (this->Accept(params))
            (target->*function)(params);
    }
};
