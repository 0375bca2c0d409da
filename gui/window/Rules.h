#pragma once

#include "gui/window/MControl.h"
#include "values/MLiveRound.h"

#include <functional>
#include <optional>

// Rules and handlers say what a control shows and does, in the line that creates it. They belong to the control and are
// destroyed with it. Rules run at once, and then in every pass over the windows (MTopLevel::ActualiseWindowTree),
// hidden controls included. So they have to be cheap, change no data, and paint nothing where nothing is different.
//
//     EnableIf(grid.Add<MKnob>("gain", band[BandSettings::gain]), [=] { return band->isEnabled; });
//     On(reset, reset.onClick, [=] { band.Set({}); });

// Adds a rule to the control. The rule may rebuild the control's children.
void Follow(MControl& control, std::function<void()> apply);

// Adds a rule that calls `apply` only when the key has changed, for updates that always repaint or rebuild. `apply` may
// take the key as its argument.
//
//     FollowChange(label, [=] { return record->name; }, [&label](const MString& name) { label.SetText(name); });
template <typename GetKey, typename Apply>
void FollowChange(MControl& control, GetKey getKey, Apply apply)
{
    using Key = std::decay_t<std::invoke_result_t<GetKey>>;
    Follow(control, [getKey, apply, applied = std::optional<Key>()]() mutable {
        decltype(auto) present = getKey();
        if (applied && *applied == present)
            return;
        Key key = present;
        applied.reset(); // so that an `apply` that raises is tried again
        if constexpr (std::is_invocable_v<Apply&, const Key&>)
            apply(std::as_const(key));
        else
            apply();
        applied = std::move(key);
    });
}

// The control that owns the rules for EnableIf and ShowIf. Caption buttons have their own overload.
inline MControl& GetRuleOwner(MControl& control)
{
    return control;
}

template <typename Control>
Control& EnableIf(Control& control, std::function<bool()> condition)
{
    Follow(GetRuleOwner(control), [&control, condition] { control.SetEnabled(condition()); });
    return control;
}

template <typename Control>
Control& ShowIf(Control& control, std::function<bool()> condition)
{
    Follow(GetRuleOwner(control), [&control, condition] { control.SetVisible(condition()); });
    return control;
}

// Disables what is in a panel while the condition is false. The panel itself and its caption buttons stay enabled.
void EnableChildrenIf(MControl& panel, std::function<bool()> condition);

// Connects a handler, with or without the event's parameters, for as long as `owner` lives. A pass follows each call.
template <typename Params, typename Additionals, typename Handler>
void On(MControl& owner, MEvent<Params, Additionals>& event, Handler handler)
{
    struct Target final : MEventTarget {
        void Call(const Params& params)
        {
            const std::shared_ptr<Handler> kept = function; // the handler may destroy its owner
            if constexpr (std::is_invocable_v<Handler&, const Params&>)
                (*kept)(params);
            else
                (*kept)();
            MLiveRound::NoteChange();
        }

        std::shared_ptr<Handler> function;
    };
    auto target = std::make_unique<Target>();
    target->function = std::make_shared<Handler>(std::move(handler));
    event.Connect(&owner.AddOwnedObject(std::move(target)), &Target::Call);
}

// Runs the rules of a control and its descendants.
void ApplyRules(MControl& control);
