#pragma once

#include "core/MList.h"
#include "plugin/MParameterInterpolation.h"
#include "values/parameters/MAutomationAdapter.h"

// The parameters of a plugin as hosts know them: one list, numbered from 0, that the automation adapters share out
// among them. Hosts call from any thread. A number without a parameter is answered with 0 or an empty text.
class MAudioPluginAutomation : public MAutomationHost {
public:
    MAudioPluginAutomation() = default;
    MAudioPluginAutomation(const MAudioPluginAutomation&) = delete;
    MAudioPluginAutomation& operator=(const MAudioPluginAutomation&) = delete;

    int GetParameterCount() const { return parameterCount; }
    int GetFixedParameterCount() const { return fixedParameterCount; } // without those that come and go

    // A silent change doesn't tell the effect, so that one call can do so after many changes.
    void SetParameter(int index, double value, bool silent = false);
    void SetParameterIfChanged(int index, double value, bool silent = false);
    double GetParameter(int index) const;
    double GetParameterDefaultValue(int index) const;
    MAutomationAdapter::Type GetParameterType(int index) const;

    MString GetParameterName(int index) const;
    MString GetParameterID(int index) const;
    MString GetParameterUnitsName(int index) const;
    MString GetParameterValueName(int index) const;
    MString GetParameterValueNameFrom01(int index, double value) const;
    std::optional<double> ParseParameterValueName(int index, const MString& text) const;

    // Adapters are added and removed while no other thread uses the plugin, or with all its locks held. One that is
    // passed by reference stays its owner's and is never deleted here. Parameters get their numbers from
    // IndexAutomationAdapters.
    void AddAutomationAdapter(std::unique_ptr<MAutomationAdapter> adapter);
    void AddAutomationAdapter(MAutomationAdapter& adapter);
    void IndexAutomationAdapters();
    // Subclasses that refer to parameters by name or number override this to drop those references too.
    virtual void DestroyTemporaryAutomationAdapters();
    void DestroyAutomationAdapters();
    const MList<MAutomationAdapter*>& GetAutomationAdapters() const { return adapters; }

    // Numbers parameters by the adapters' record tags, which never change, and not by their order of creation. Songs
    // refer to the numbers.
    bool automationCompatibilityMode = true;

protected:
    ~MAudioPluginAutomation() = default;

    MParameterInterpolation interpolation;

private:
    template <typename Result, typename Call>
    Result ForParameter(const char* operation, int index, Result neutral, Call&& call) const;

    MList<MAutomationAdapter*> adapters; // by their first index
    MOwnedList<MAutomationAdapter> ownAdapters; // the adapters that the plugin owns
    int parameterCount = 0;
    int fixedParameterCount = 0;
};
