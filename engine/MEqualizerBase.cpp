#include "engine/MEqualizerBase.h"

#include "core/SharedRandom.h"
#include "engine/BandSettings.h"
#include "io/xml/MXMLDocument.h"

using Setting = MSettingOf<MEqualizerBase>;

constinit const Setting MEqualizerBase::highPassSetting(MField<&MEqualizerBase::highPassType>(),
    { .storedName = "HighPassType",
        .defaultValue = 1,
        .written = MSetting::Written::Always,
        .help = "<name>High-pass slope</name> sets how steep the high-pass filter is, in dB per octave. To set its "
                "frequency, drag the red line from the left edge of the graph." });
constinit const Setting MEqualizerBase::lowPassSetting(MField<&MEqualizerBase::lowPassType>(),
    { .storedName = "LowPassType",
        .defaultValue = 1,
        .written = MSetting::Written::Always,
        .help = "<name>Low-pass slope</name> sets how steep the low-pass filter is, in dB per octave. To set its "
                "frequency, drag the red line from the right edge of the graph." });
constinit const Setting MEqualizerBase::autoListenSetting(MField<&MEqualizerBase::autoListens>(),
    { .storedName = "AutoListenEnabled",
        .label = "Auto-listen",
        .help
        = "<name>Auto-listen button</name> enables auto-listen feature, which temporarily changes the equalizer shape "
          "when dragging a band to show you what the particular band is actually doing. For example, when dragging a "
          "peak filter, the equalizer disables other bands and changes this one to a band pass filter, so that you "
          "would listen to the frequencies the peak filter is modifying. <p>Also when this is enabled, you can click "
          "anywhere in the field and the equalizer will let you listen to frequencies at that position. Vertical "
          "position controls the band-width. You can also hold shift to get this feature." });

static constexpr const Setting* equalizerSettings[]
    = { &MEqualizerBase::highPassSetting, &MEqualizerBase::lowPassSetting, &MEqualizerBase::autoListenSetting };

MEqualizerBase::MEqualizerBase()
{
    ResetBands();
    ResetSettings(equalizerSettings, *this);
}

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
    for (BandPoint& band : bands) {
        const auto move = [&](const BandSetting& setting, double delta) {
            setting.Set(band, setting.Get(band) + (2 * SharedRandom::DrawPosition() - 1) * delta);
        };
        move(BandSettings::frequency, 3 * amount);
        move(BandSettings::gain, BandPoint::maximalGain * amount);
        move(BandSettings::width, amount);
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
    StoreSettings(document, equalizerSettings, *this);
}
