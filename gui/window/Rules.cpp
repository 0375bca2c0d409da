#include "gui/window/Rules.h"

#include "core/MGuard.h"

using SharedRule = std::shared_ptr<std::function<void()>>;

// Not private to this file: the pass has to recognise the rules of a loaded library too (MGUIState), by their name.
struct MRule final : MObject {
    SharedRule apply;
};

void Follow(MControl& control, std::function<void()> apply)
{
    auto rule = std::make_unique<MRule>();
    rule->apply = std::make_shared<std::function<void()>>(std::move(apply));
    const SharedRule added = control.AddOwnedObject(std::move(rule)).apply;
    (*added)();
}

// Any rule may destroy controls, other rules and itself. One that raises doesn't stop the others.
void ApplyRules(MControl& control)
{
    const MControlRef self = &control;
    std::vector<SharedRule::weak_type> rules;
    for (const MRule* rule : control.GetOwnedObjects<MRule>())
        rules.emplace_back(rule->apply);
    for (const SharedRule::weak_type& rule : rules)
        if (const SharedRule apply = rule.lock())
            MGuard("ApplyRules", *apply);
    for (std::size_t i = 0; self && i < control.GetSubcontrols().size(); ++i)
        ApplyRules(*control.GetSubcontrols()[i]);
}

void EnableChildrenIf(MControl& panel, std::function<bool()> condition)
{
    FollowChange(panel, std::move(condition), [&panel](bool isOn) {
        panel.options.childrenEnabled = isOn;
        panel.Invalidate();
    });
}
