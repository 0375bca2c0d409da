#pragma once

#include "engine/BandSettings.h"
#include "engine/MEqualizerBase.h"
#include "plugin/MPlugin.h"
#include "values/parameters/MAutomationAdapter.h"

// Lets hosts automate the bands: eleven parameters for each, in the order that their projects know. They need no ramps,
// since the processor glides to new values by itself.
class BandAutomationAdapter final : public MAutomationAdapter {
public:
    static constexpr int parametersPerBand = std::size(BandSettings::automated);

    BandAutomationAdapter(MPlugin& effect, MEqualizerBase& model);

    double GetValue(int index) const override;
    double GetDefaultValue(int index) const override;
    MString GetName(int index) const override;
    MString GetValueText(int index) const override;
    MString GetValueTextFrom01(int index, double value) const override;
    std::optional<double> ParseText(int index, const MString& text) const override;

    // Tells the host which parameters have changed since it last knew them. Call it after an edit, without locks.
    void SendChanges();
    // Marks the current values as known to the host, which learns of them in another way.
    void RememberValues();

protected:
    void StoreValue(int index, double value, bool silent) override;

private:
    static const BandSetting& GetSetting(int index) { return *BandSettings::automated[index % parametersPerBand]; }
    std::optional<double> ParseValue(int index, const MString& text) const;
    MString GetTypeText(int index, int type) const;
    BandPoint& GetBand(int index) const { return model.bands[index / parametersPerBand]; }

    MPlugin& effect;
    MEqualizerBase& model;
    std::array<MShared<double>, MEqualizerBase::bandCount * parametersPerBand> knownValues;
};
