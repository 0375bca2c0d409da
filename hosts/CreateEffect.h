#pragma once

#include "plugin/MAudioEffectPlugin.h"

// The product's effect, as every host format gets it.
std::unique_ptr<MAudioEffectPlugin> CreateEffect();
