#include "hosts/CreateEffect.h"

#include "editors/equalizer/EqualizerEditor.h"
#include "engine/ValtrixAudioEffectPlugin.h"

std::unique_ptr<MAudioEffectPlugin> CreateEffect()
{
    auto effect = std::make_unique<ValtrixAudioEffectPlugin>();
    effect->editor = std::make_unique<EqualizerEditor>(*effect);
    return effect;
}
