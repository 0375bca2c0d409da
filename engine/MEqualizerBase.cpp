#include "engine/MEqualizerBase.h"

#include "core/SharedRandom.h"
#include "values/StoreEnumName.h"

void MEqualizerBase::ResetBands()
{
    for (int i = 0; i < bandCount; ++i) {
        bands[i] = {};
        bands[i].frequency = BandPoint::lowestFrequency + 3.0 * (i + 1) / (bandCount + 1);
        bands[i].isEnabled = i == bandCount / 2;
    }
}

void MEqualizerBase::RandomizeBands(double amount)
{
    const auto move = [](double& value, double way, double lowest, double highest) {
        value = std::clamp(value + (2 * SharedRandom::DrawPosition() - 1) * way, lowest, highest);
    };
    for (BandPoint& band : bands) {
        move(band.frequency, 3 * amount, BandPoint::lowestFrequency, BandPoint::highestFrequency);
        move(band.gain, BandPoint::maximalGain * amount, -BandPoint::maximalGain, BandPoint::maximalGain);
        move(band.width, amount, 0, 1);
        if (amount >= 0.5) {
            band.type = static_cast<ValtrixProcessorFilters::FilterType>(
                SharedRandom::Draw() % ValtrixProcessorFilters::filterTypeCount);
            band.isEnabled = SharedRandom::DrawSwitch();
        }
    }
}

static void StoreBands(const MXMLDocument& document, MEqualizerBase& model)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving()) {
        element.ClearSubItems();
        for (BandPoint& band : model.bands)
            band.Store(MXMLDocument::Save(element.AddSubItem("point")));
        return;
    }
    model.ResetBands();
    for (BandPoint& band : model.bands)
        band.isEnabled = false;
    auto band = model.bands.begin();
    for (MXMLElement& child : element)
        if (band != model.bands.end() && child.GetName().EqualsNoCase("point"))
            (band++)->Store(MXMLDocument::Load(child));
}

void MEqualizerBase::Store(const MXMLDocument& document)
{
    StoreBands(document.GetSubItem("Graph"), *this);
    areas.Store(document.GetSubItem("Areas"));
    document.StoreUnlessDefault("AutoListenEnabled", autoListens, false);
    StoreEnumName(document, "HighPassType", highPassType, highPassType);
    StoreEnumName(document, "LowPassType", lowPassType, lowPassType);
}
