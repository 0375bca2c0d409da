#pragma once

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "tests/io/Support.h"
#include "tests/support/MTestUserData.h"

#include <vector>

// What the tester has set for all plugins doesn't count here.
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

// The first output channel for a constant signal.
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

struct Valtrix : MCorvaneAudioEffectPlugin {
    Valtrix()
        : MCorvaneAudioEffectPlugin("Valtrix", std::make_unique<ValtrixAudioEffectPlugin>())
    {
        StoreSampleRate(48000);
        InitProcessing();
    }
    ~Valtrix() override { DetachHost(); } // as hosts do
};
