/*
 * Looks up controls by id in a map of the living ones, so that a reference holds no pointer that
 * could dangle.
 */
#include "gui/window/MControlRef.h"

#include "gui/window/MControl.h"
#include "gui/window/MGUIState.h"

MControlRef::MControlRef(const MControl* control)
    : id(control != nullptr ? control->id : 0)
{
}

MControlRef MControlRef::FromId(Id id)
{
    MControlRef reference;
    reference.id = id;
    return reference;
}

MControl* MControlRef::Get() const
{
    const auto& living = MGUIState::Get().livingControls;
    const auto found = living.find(id);
    return found != living.end() ? found->second : nullptr;
}

MControlRef::Id MControlRef::Register(MControl& control)
{
    MGUIState& state = MGUIState::Get();
    // Counts up before use, so that 0 stays the id of the null reference.
    state.livingControls[++state.lastControlId] = &control;
    return state.lastControlId;
}

void MControlRef::Unregister(Id id)
{
    MGUIState::Get().livingControls.erase(id);
}
