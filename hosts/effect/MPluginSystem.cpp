/*
 * Turns an interface function into a usable effect by opening a connection, fetching the
 * description and announcing the host, and hands out either that connection or just the effect
 * taken from it.
 */
#include "hosts/effect/MPluginSystem.h"

#include "core/MException.h"
#include "core/text/Translate.h"

MPluginSystem::Status MPluginSystem::CreateEffect(
    const MString& name, MPluginInterfaceFunction function, std::unique_ptr<MAudioEffectPluginHost>& link)
{
    if (function == nullptr)
        return Status::NoFunction;
    std::unique_ptr<MAudioEffectPluginHost> made(new MAudioEffectPluginHost(name, function));
    if (!made->Open())
        return Status::NoEffect;
    const std::int64_t description = made->Call(MPluginOperation::GetDescription);
    // The interface function answers -1 when an operation fails and 0 when there is nothing to
    // give, so neither may be used as a pointer.
    if (description == 0 || description == -1)
        return Status::NoDescription;
    made->description = reinterpret_cast<MPluginDescription*>(description);
    made->Call(MPluginOperation::OnHostConnected);
    link = std::move(made);
    return Status::Created;
}

std::unique_ptr<MAudioEffectPlugin> MPluginSystem::CreateEffectObject(MPluginInterfaceFunction function)
{
    std::unique_ptr<MAudioEffectPluginHost> link;
    if (CreateEffect({}, function, link) == Status::Created)
        if (std::unique_ptr<MAudioEffectPlugin> effect = link->ReleaseEffect())
            return effect;
    throw MException(Translate("Error creating plugin."));
}
