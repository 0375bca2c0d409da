#include "plugin/MPlugin.h"

#include "core/threads/MLocker.h"

#include <vector>

std::int64_t MPlugin::Dispatch(MPluginOperation operation, const MCallbackHolder4& arguments)
{
    using Operation = MPluginOperation;
    switch (operation) {
    case Operation::Connect:
        hostContext = arguments[0].As<void*>();
        hostFunction = arguments[1].As<MPluginHostFunction>();
        return reinterpret_cast<std::int64_t>(this);
    case Operation::Destroy: {
        const MLocker lastBlock(lock);
    }
        delete this;
        return 0;
    case Operation::GetDescription:
        return reinterpret_cast<std::int64_t>(&description);
    case Operation::OnHostConnected:
        OnHostConnected();
        return 0;
    case Operation::ChangeParameter: {
        const int index = arguments[0].AsInt();
        OnParameterChange(index);
        const bool isKnown = index >= 0 && index < std::ssize(description.parameters);
        if (!isKnown || description.parameters[index].updateAfterChange)
            UpdateAfterParameterChange();
        return 0;
    }
    case Operation::CreateEditor:
        CreateEditor(arguments[0].As<void*>());
        return 0;
    case Operation::ForgetEditor:
        ForgetEditor();
        return 0;
    case Operation::Save:
        Save(*arguments[0].As<MXMLElement*>());
        return 0;
    case Operation::Load:
        Load(*arguments[0].As<MXMLElement*>());
        return 0;
    case Operation::Unused13:
        return 0;
    case Operation::Randomize:
        Randomize(*arguments[0].As<const double*>());
        return 0;
    default:
        return -1;
    }
}

std::int64_t MPlugin::SendRequest(MPluginRequest request, MCallbackHolder4&& arguments)
{
    return hostFunction ? hostFunction(hostContext, static_cast<std::int64_t>(request), &arguments) : 0;
}

void MPlugin::ApplyPendingUpdate()
{
    if (needsUpdate)
        UpdateAfterParameterChange();
}

void MPlugin::UpdateAfterParameterChange()
{
    // In this order, a change that comes meanwhile counts for the next time.
    needsUpdate = false;
    ApplyParameters();
}

void MPlugin::Save(MXMLElement& element)
{
    for (const MPluginParameter& parameter : description.parameters)
        parameter.Save(element);
    StoreGuiState(MXMLDocument::Save(element));
}

void MPlugin::Load(MXMLElement& element)
{
    const std::span<MPluginParameter> parameters = description.parameters;
    const std::vector<MPluginParameter> previous(parameters.begin(), parameters.end());
    try {
        for (MPluginParameter& parameter : parameters)
            parameter.Load(element);
        StoreGuiState(MXMLDocument::Load(element));
    } catch (...) {
        for (std::size_t i = 0; i < parameters.size(); ++i)
            parameters[i].CopyValue(previous[i]);
        throw;
    }
    UseLoadedParameters();
}

void MPlugin::UseLoadedParameters()
{
    OnParametersLoaded();
    UpdateAfterParameterChange();
}

std::span<MPluginParameter> MPlugin::GetGroup(int firstParameter) const
{
    const std::span<MPluginParameter> all = description.parameters;
    std::size_t end = firstParameter + 1;
    while (end < all.size() && all[end].kind != MPluginParameter::Kind::Group)
        ++end;
    return firstParameter < 0 || end > all.size() ? all.first(0) : all.subspan(firstParameter, end - firstParameter);
}

void MPlugin::SaveGroup(int firstParameter, MXMLElement& element)
{
    for (const MPluginParameter& parameter : GetGroup(firstParameter))
        parameter.Save(element, true);
}

void MPlugin::LoadGroup(int firstParameter, MXMLElement& element)
{
    for (MPluginParameter& parameter : GetGroup(firstParameter))
        parameter.Load(element, true);
    UseLoadedParameters();
    SendRequest(MPluginRequest::RefreshParameters);
}

void MPlugin::Randomize(double amount)
{
    for (MPluginParameter& parameter : description.parameters)
        parameter.Randomize(amount);
    UpdateAfterParameterChange();
}
