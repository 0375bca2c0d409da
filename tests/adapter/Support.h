#pragma once

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "tests/io/Support.h"
#include "tests/support/MTestUserData.h"

#include <cmath>
#include <vector>

// A fixture with empty user settings, so that those of whoever runs the tests have no effect.
struct Plugin : testing::Test {
    const MTestUserData user;
};

inline MXMLElement Save(MAudioPlugin& plugin)
{
    MXMLElement element("settings");
    plugin.Store(MXMLDocument::Save(element));
    return element;
}

inline void Load(MAudioPlugin& plugin, MXMLElement document)
{
    plugin.Store(MXMLDocument::Load(document));
}

// Plays a constant signal and returns the first output channel.
inline std::vector<float> Play(MAudioPlugin& plugin, int count, float level = 0.5f)
{
    std::vector<float> sound(4 * count, level);
    const float* in[maximalChannels] = {};
    float* out[maximalChannels] = {};
    for (int channel = 0; channel < 2; ++channel) {
        in[channel] = sound.data() + channel * count;
        out[channel] = sound.data() + (2 + channel) * count;
    }
    plugin.ProcessAudio(in, out, count, true);
    return { out[0], out[0] + count };
}

// Plays a tone of 1 kHz, through a plugin that runs at 8 kHz.
inline void PlayTone(MAudioPlugin& plugin, int milliseconds)
{
    float tone[2][800], sound[2][800];
    for (int i = 0; i < 800; ++i)
        tone[0][i] = tone[1][i] = 0.1f * std::sin(static_cast<float>(i) * 3.14159265f / 4);
    const float* in[maximalChannels] = { tone[0], tone[1] };
    float* out[maximalChannels] = { sound[0], sound[1] };
    for (; milliseconds > 0; milliseconds -= 100)
        plugin.ProcessAudio(in, out, 800, true);
}

struct Valtrix : MCorvaneAudioEffectPlugin {
    Valtrix()
        : MCorvaneAudioEffectPlugin("Valtrix", std::make_unique<ValtrixAudioEffectPlugin>())
    {
        StoreSampleRate(48000);
        InitProcessing();
    }
    ~Valtrix() override { DetachHost(); } // as hosts do
};
