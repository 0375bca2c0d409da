#include "plugin/MAudioPluginAutomation.h"

#include "core/MGuard.h"
#include "values/descriptions/MRange.h"

#include <algorithm>
#include <cmath>

// Calls `call` with the adapter that serves the parameter and the parameter's index in that adapter.
template <typename Result, typename Call>
Result MAudioPluginAutomation::ForParameter(const char* operation, int index, Result neutral, Call&& call) const
{
    if (index < 0 || index >= parameterCount)
        return neutral;
    return MGuard(operation, std::move(neutral), [&]() -> Result {
        const auto next = std::upper_bound(adapters.begin(), adapters.end(), index,
            [](int wanted, const MAutomationAdapter* adapter) { return wanted < adapter->firstIndex; });
        MAutomationAdapter& adapter = **(next - 1);
        return call(adapter, index - adapter.firstIndex);
    });
}

void MAudioPluginAutomation::SetParameter(int index, double value, bool silent)
{
    ForParameter("MAudioPlugin::SetParameter", index, 0, [&](MAutomationAdapter& adapter, int local) {
        adapter.SetValue(local, value, silent);
        return 0;
    });
}

void MAudioPluginAutomation::SetParameterIfChanged(int index, double value, bool silent)
{
    // Hosts send values back in single precision.
    constexpr double smallestChange = 1e-7;
    ForParameter("MAudioPlugin::SetParameterIfChanged", index, 0, [&](MAutomationAdapter& adapter, int local) {
        if (std::abs(adapter.GetValue(local) - value) > smallestChange)
            adapter.SetValue(local, value, silent);
        return 0;
    });
}

double MAudioPluginAutomation::GetParameter(int index) const
{
    return ForParameter("MAudioPlugin::GetParameter", index, 0.0,
        [](const MAutomationAdapter& adapter, int local) { return adapter.GetValue(local); });
}

double MAudioPluginAutomation::GetParameterDefaultValue(int index) const
{
    return ForParameter("MAudioPlugin::GetParameterDefaultValue", index, 0.0,
        [](const MAutomationAdapter& adapter, int local) { return adapter.GetDefaultValue(local); });
}

MAutomationAdapter::Type MAudioPluginAutomation::GetParameterType(int index) const
{
    return ForParameter("MAudioPlugin::GetParameterType", index, MAutomationAdapter::Real,
        [](const MAutomationAdapter& adapter, int local) { return adapter.GetType(local); });
}

MString MAudioPluginAutomation::GetParameterName(int index) const
{
    return ForParameter("MAudioPlugin::GetParameterName", index, MString(),
        [](const MAutomationAdapter& adapter, int local) { return adapter.GetName(local); });
}

MString MAudioPluginAutomation::GetParameterID(int index) const
{
    return ForParameter("MAudioPlugin::GetParameterID", index, MString(),
        [](const MAutomationAdapter& adapter, int local) { return adapter.GetID(local); });
}

MString MAudioPluginAutomation::GetParameterUnitsName(int index) const
{
    return ForParameter("MAudioPlugin::GetParameterUnitsName", index, MString(),
        [](const MAutomationAdapter& adapter, int local) { return adapter.GetUnits(local); });
}

MString MAudioPluginAutomation::GetParameterValueName(int index) const
{
    return ForParameter("MAudioPlugin::GetParameterValueName", index, MString(),
        [](const MAutomationAdapter& adapter, int local) { return adapter.GetValueText(local); });
}

MString MAudioPluginAutomation::GetParameterValueNameFrom01(int index, double value) const
{
    return ForParameter("MAudioPlugin::GetParameterValueNameFrom01", index, MString(),
        [&](const MAutomationAdapter& adapter, int local) { return adapter.GetValueTextFrom01(local, value); });
}

std::optional<double> MAudioPluginAutomation::ParseParameterValueName(int index, const MString& text) const
{
    const auto position = ForParameter("MAudioPlugin::ParseParameterValueName", index, std::optional<double>(),
        [&](const MAutomationAdapter& adapter, int local) { return adapter.ParseText(local, text); });
    return position ? std::optional(MRange::ClampPosition(*position)) : std::nullopt;
}

void MAudioPluginAutomation::AddAutomationAdapter(std::unique_ptr<MAutomationAdapter> adapter)
{
    AddAutomationAdapter(*ownAdapters.Add(std::move(adapter)));
}

void MAudioPluginAutomation::AddAutomationAdapter(MAutomationAdapter& adapter)
{
    adapter.plugin = this;
    adapters.Add(&adapter);
}

void MAudioPluginAutomation::IndexAutomationAdapters()
{
    if (automationCompatibilityMode)
        std::stable_sort(adapters.begin(), adapters.end(),
            [](const MAutomationAdapter* a, const MAutomationAdapter* b) { return a->recordTag < b->recordTag; });
    parameterCount = fixedParameterCount = 0;
    for (MAutomationAdapter* adapter : adapters) {
        adapter->firstIndex = parameterCount;
        parameterCount += adapter->count;
        if (!adapter->temporary)
            fixedParameterCount += adapter->count;
    }
    interpolation.Rebuild(adapters);
}

void MAudioPluginAutomation::DestroyTemporaryAutomationAdapters()
{
    for (int i = adapters.Count(); i-- > 0;)
        if (adapters[i]->temporary)
            adapters.Take(i)->plugin = nullptr;
    // Nothing may know the old numbers when the adapters go.
    IndexAutomationAdapters();
    for (int i = ownAdapters.Count(); i-- > 0;)
        if (ownAdapters[i]->temporary)
            ownAdapters.Delete(i);
}

void MAudioPluginAutomation::DestroyAutomationAdapters()
{
    adapters.Clear();
    IndexAutomationAdapters();
    ownAdapters.Clear();
}
