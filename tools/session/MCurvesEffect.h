#pragma once

#include "adapter/special/MSpecialADSR.h"
#include "adapter/special/MSpecialEnvelope.h"
#include "adapter/special/MSpecialGenerator.h"
#include "plugin/MAudioEffectPlugin.h"

// An effect with every kind of special parameter and a ramped record. It plays a note in place of its input.
class MCurvesEffect final : public MAudioEffectPlugin {
public:
    MCurvesEffect();

    void Process(const float* const* inputs, float* const* outputs, int count) override;

    std::array<MPluginParameter, 1> records;
    MPluginParameter& level = records[0];
    MSpecialGenerator tremolo{ *this, { "Tremolo", "Tremolo", "Voice" }, MSpecialGenerator::Harmonics::Hidden };
    MSpecialGenerator oscillator{ *this, { "Oscillator", "Oscillator", "Voice" },
        MSpecialGenerator::Harmonics::Automated };
    MSpecialADSR adsr{ *this, { "ADSR", "ADSR" } };
    MSpecialEnvelope shaper; // in an editor of its own
    MSpecialEnvelope fade; // over the axes of a graph editor

private:
    void PrepareProcessing(int channelCount, double sampleRate) override;

    MPluginAutomationGroup groups[5] = { { "Tremolo", nullptr, &tremolo }, { "Oscillator", nullptr, &oscillator },
        { "ADSR", nullptr, &adsr }, { "Shaper", nullptr, &shaper }, { "Fade", nullptr, &fade } };
    int channels = 0;
    double time = 0, sampleTime = 0;
};
