#include "plugin/MPlugin.h"

#include <vector>

void MPlugin::SendParameterChange(int index)
{
    if (host)
        host->OnParameterChanged(index);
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
    if (host)
        host->RefreshParameters();
}

void MPlugin::Randomize(double amount)
{
    for (MPluginParameter& parameter : description.parameters)
        parameter.Randomize(amount);
    UpdateAfterParameterChange();
}
