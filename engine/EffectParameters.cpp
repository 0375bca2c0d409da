#include "engine/EffectParameters.h"

#include "engine/BandPoint.h"
#include "values/TextCallbacks.h"

EffectParameters::EffectParameters()
{
    const auto define = [this](Index index, const char* name, const char* identifier, const char* help) -> auto&
    {
        MPluginParameter& parameter = records[index];
        parameter.name = name;
        parameter.identifier = identifier;
        parameter.help = help;
        return parameter;
    };

    MPluginParameter& dryWet = define(DryWet, "Dry/wet", "Depth",
        "<name>Dry/wet</name> defines ratio between dry and wet signals. 100% means fully processed, 0% means no "
        "processing at all. In normal mode only peak and shelf filters are affected correctly, other filters are left "
        "at 100% unless the ratio is set to 0%, in which case the equalizer is bypassed.");
    dryWet.SetReal(0, 1, 1);
    dryWet.textHandler = &PercentTextCallback;
    dryWet.appearance.boldLabel = true;
    dryWet.appearance.columns[1] = dryWet.appearance.columns[2] = 4;

    MPluginParameter& inputGain = define(InputGain, "Input gain", "Gain",
        "<name>Input gain</name> defines input gain applied before the equalization. Therefore this affects all "
        "dynamics-based processes.");
    MPluginParameter& outputGain = define(OutputGain, "Output gain", "GainOut",
        "<name>Output gain</name> defines output gain applied after the equalization. Note that the real output gain "
        "is affected by dry/wet parameter, as opposed to input gain, which is not, because it affects the resulting "
        "sound.");
    for (MPluginParameter* gain : { &inputGain, &outputGain }) {
        gain->SetReal(-24, 24, 0);
        gain->displayFormat = "{+0.2} dB";
        gain->updateAfterChange = false;
        gain->randomizable = false;
    }
    outputGain.isGain = true;

    MPluginParameter& softSaturation = define(SoftSaturation, "Soft saturation", "SoftSaturation",
        "<name>Soft saturation</name> defines amount of saturation simulating analog equalizers.");
    softSaturation.SetReal(0, 1, 0);
    softSaturation.textHandler = &PercentTextCallback;

    constexpr double lowest = BandPoint::lowestFrequency, highest = BandPoint::highestFrequency;
    MPluginParameter& highPass = define(HighPass, "High-pass", "High-pass",
        "<name>High-pass</name> controls the high-pass filter frequency. Specify 20Hz to disable it.");
    highPass.SetReal(lowest, highest, lowest);
    MPluginParameter& lowPass = define(LowPass, "Low-pass", "Low-pass",
        "<name>Low-pass</name> controls the low-pass filter frequency. Specify 20kHz to disable it.");
    lowPass.SetReal(lowest, highest, highest);
    for (MPluginParameter* frequency : { &highPass, &lowPass }) {
        frequency->textHandler = &LogFrequencyTextCallback;
        frequency->appearance.hidden = true; // the graph shows them as lines
    }
}
