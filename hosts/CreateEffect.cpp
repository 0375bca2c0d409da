#include "hosts/CreateEffect.h"

#include "engine/ValtrixAudioEffectPlugin.h"

std::unique_ptr<MAudioEffectPlugin> CreateEffect()
{
    return std::make_unique<ValtrixAudioEffectPlugin>();
}
