/*
 * Creates an effect through one function pointer and talks to it only by numbered operations. The
 * constructor connects, asks for the description and then reports the connection, and the
 * destructor destroys the effect. Requests the other way arrive at HandleRequest, which picks a
 * handler by number.
 */
#include "plugin/MPluginHost.h"

#include "core/MException.h"
#include "core/text/Translate.h"

MPluginHost::MPluginHost(MString newName, MPluginFunction newFunction)
    : name(std::move(newName))
    , function(newFunction)
{
    // Creates the effect, too.
    if (function)
        effect = reinterpret_cast<MPlugin*>(Call(MPluginOperation::Connect, { this, &HandleRequest }));
    if (effect)
        description = reinterpret_cast<MPluginDescription*>(Call(MPluginOperation::GetDescription));
    if (!description) {
        // The destructor doesn't run when a constructor throws, so an effect that gave no
        // description is destroyed here.
        if (effect)
            Call(MPluginOperation::Destroy);
        throw MException(Translate("Error creating plugin."));
    }
    Call(MPluginOperation::OnHostConnected);
}

MPluginHost::~MPluginHost()
{
    Call(MPluginOperation::Destroy);
}

std::int64_t MPluginHost::Call(MPluginOperation operation, MCallbackHolder4&& arguments) const
{
    return function(effect, static_cast<std::int64_t>(operation), &arguments);
}

std::int64_t MPluginHost::HandleRequest(void* context, std::int64_t request, MCallbackHolder4* arguments)
{
    // An unknown number gets -1, but a known one without a handler gets 0.
    if (request < 0 || request >= requestCount)
        return -1;
    if (const auto& handler = static_cast<MPluginHost*>(context)->handlers[request])
        handler(*arguments);
    return 0;
}
