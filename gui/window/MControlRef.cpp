#include "gui/window/MControlRef.h"

#include "gui/window/MControl.h"

#include <unordered_map>

namespace {

std::unordered_map<MControlRef::Id, MControl*>& GetLivingControls()
{
    static std::unordered_map<MControlRef::Id, MControl*> controls;
    return controls;
}

} // namespace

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
    const auto found = GetLivingControls().find(id);
    return found != GetLivingControls().end() ? found->second : nullptr;
}

MControlRef::Id MControlRef::Register(MControl& control)
{
    static Id lastId = 0;
    GetLivingControls()[++lastId] = &control;
    return lastId;
}

void MControlRef::Unregister(Id id)
{
    GetLivingControls().erase(id);
}
