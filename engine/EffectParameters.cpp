#include "engine/EffectParameters.h"

#include "engine/BandPoint.h"
#include "values/descriptions/TextCallbacks.h"

namespace {

constexpr MRange gains = { -24, 24 };
constexpr MRange frequencies = { BandPoint::lowestFrequency, BandPoint::highestFrequency };

// In the order of EffectParameters::Index. Documents put "parameter" before the stored names.
constexpr MSetting settings[EffectParameters::Count] = {
    { .storedName = "Depth",
        .hostName = "Dry/wet",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Dry/wet</name> defines ratio between dry and wet signals. It scales the gains of peak, shelf "
                "and slope filters and the output gain. Bands of other types stay at 100% until the ratio is 0%, which "
                "switches all bands off. The high-pass and low-pass lines, the input gain and the soft saturation are "
                "not affected, so use the bypass to hear the dry sound." },
    { .storedName = "Gain",
        .hostName = "Input gain",
        .range = gains,
        .format = "{+0.2} dB",
        .help
        = "<name>Input gain</name> defines input gain applied before the equalization. Therefore this affects all "
          "dynamics-based processes." },
    { .storedName = "GainOut",
        .hostName = "Output gain",
        .range = gains,
        .format = "{+0.2} dB",
        .help = "<name>Output gain</name> defines output gain applied after the equalization. "
                "<reference>Dry/wet</reference> scales it, unlike the input gain." },
    { .storedName = "SoftSaturation",
        .hostName = "Soft saturation",
        .text = &PercentTextCallback,
        .help = "<name>Soft saturation</name> defines amount of saturation simulating analog equalizers." },
    { .storedName = "High-pass",
        .hostName = "High-pass",
        .range = frequencies,
        .defaultValue = frequencies.minimum,
        .text = &LogFrequencyTextCallback,
        .help = "<name>High-pass</name> controls the high-pass filter frequency. Specify 20Hz to disable it." },
    { .storedName = "Low-pass",
        .hostName = "Low-pass",
        .range = frequencies,
        .defaultValue = frequencies.maximum,
        .text = &LogFrequencyTextCallback,
        .help = "<name>Low-pass</name> controls the low-pass filter frequency. Specify 20kHz to disable it." },
};

} // namespace

EffectParameters::EffectParameters()
{
    for (int index = 0; index < Count; ++index)
        records[index] = MPluginParameter(settings[index]);

    MPluginParameter::Appearance& dryWet = records[DryWet].appearance;
    dryWet.boldLabel = true;
    dryWet.columns[1] = dryWet.columns[2] = 4;
    for (const Index gain : { InputGain, OutputGain })
        records[gain].updateAfterChange = records[gain].randomizable = false;
    records[OutputGain].isGain = true;
    // The graph shows high-pass and low-pass as lines, so the panel hides them.
    records[HighPass].appearance.hidden = records[LowPass].appearance.hidden = true;
}

std::span<const MSetting, EffectParameters::Count> EffectParameters::GetSettings()
{
    return settings;
}
