#pragma once

#include "gui/graphs/MMeterItem.h"

#include <optional>

// Amplitudes, on the scale of MAxisRendererVolumedB. The bar turns red shortly below 0 dB.
class MLevelMeter final : public MMeterItem {
public:
    MLevelMeter(MControl* parent, const MString& name, MMeterLevels& amplitudes);

protected:
    std::vector<MBarMeter::Range> GetRanges(int channel) const override;
    MString GetValueText(double value) const override;
};

// How far a gain has moved to either side of 0 dB. Both sources give decibels above 0.
class MGainRangeMeter final : public MMeterItem {
public:
    MGainRangeMeter(
        MControl* parent, const MString& name, MMeterLevels& attenuation, MMeterLevels& boost, MGraphRange decibels);

protected:
    std::vector<MBarMeter::Range> GetRanges(int channel) const override;
    MString GetValueText(double value) const override;

private:
    MGraphRange decibels;
};

// A gain reduction meter, whose bar grows from the top. The source gives 1 minus the gain factor. Given lowestDecibels,
// its scale is linear in decibels.
class MGainReductionMeter final : public MMeterItem {
public:
    MGainReductionMeter(
        MControl* parent, const MString& name, MMeterLevels& reductions, std::optional<double> lowestDecibels);

protected:
    std::vector<MBarMeter::Range> GetRanges(int channel) const override;
    MString GetValueText(double value) const override;

private:
    std::optional<double> lowestDecibels;
};
