/*
 * Drives an effect through a single function pointer and receives its requests through another.
 * Open creates the effect and gives it this object's address as the link, so the object has to
 * stay in place while they are connected. The effect pointer marks the state: once it is null,
 * operations are no longer forwarded.
 */
#include "hosts/effect/MAudioEffectPluginHost.h"

#include "core/MGuard.h"

MAudioEffectPluginHost::MAudioEffectPluginHost(MString name, MPluginInterfaceFunction function)
    : name(std::move(name))
    , function(function)
{
}

bool MAudioEffectPluginHost::Open()
{
    const MPluginHostFunction answer = [](void* link, std::int64_t request, MCallbackHolder4* arguments) {
        // An empty set stands in for null, so handlers can rely on a reference.
        MCallbackHolder4 none;
        return static_cast<MAudioEffectPluginHost*>(link)->HandleHostOperation(request, arguments ? *arguments : none);
    };
    MCallbackHolder4 arguments = { this, answer, 0, 0 };
    const std::int64_t made = function(nullptr, static_cast<std::int64_t>(MPluginOperation::Connect), &arguments);
    // Both -1 and 0 mean that there is no effect.
    effect = made != -1 ? reinterpret_cast<void*>(made) : nullptr;
    return effect != nullptr;
}

std::int64_t MAudioEffectPluginHost::Call(MPluginOperation operation, MCallbackHolder4&& arguments)
{
    // With null, the function would create another effect.
    return effect != nullptr ? function(effect, static_cast<std::int64_t>(operation), &arguments) : -1;
}

void* MAudioEffectPluginHost::GetEffectObject()
{
    const std::int64_t object = Call(MPluginOperation::GetObject);
    return object != -1 ? reinterpret_cast<void*>(object) : nullptr;
}

void MAudioEffectPluginHost::Close()
{
    // After an earlier Close or a release this does nothing, so the destructor can call it in
    // every state.
    Call(MPluginOperation::Destroy);
    effect = nullptr;
}

std::unique_ptr<MAudioEffectPlugin> MAudioEffectPluginHost::ReleaseEffect()
{
    // The cast relies on GetObject giving the address of exactly this type, as Dispatch does.
    std::unique_ptr<MAudioEffectPlugin> released(static_cast<MAudioEffectPlugin*>(GetEffectObject()));
    if (released) {
        released->host.reset(); // it would pass requests on to this link
        effect = nullptr;
    }
    return released;
}

std::int64_t MAudioEffectPluginHost::HandleHostOperation(std::int64_t number, MCallbackHolder4& arguments)
{
    const auto request = static_cast<MPluginRequest>(number);
    // Requests 1 to 7 pass; 0 and 8 are refused.
    if (request < MPluginRequest::Rebuilt || request > MPluginRequest::Unused7)
        return -1;
    // The caller may be another library, which an exception can't reach.
    return MGuard("MAudioEffectPluginHost::HandleHostOperation", -1, [&] {
        // Looking up with find adds no empty entries to the map, which several threads may be
        // reading.
        if (const auto handler = handlers.find(request); handler != handlers.end() && handler->second)
            handler->second(arguments);
        return 0;
    });
}
