#pragma once

#include <cstdint>

namespace Vst2 {

struct AEffect;

// The callback into the host. Its arguments: effect, opcode, index, value, data, opt.
using audioMasterCallback = std::intptr_t (*)(AEffect*, std::int32_t, std::int32_t, std::intptr_t, void*, float);

enum EffectFlags : std::int32_t {
    effFlagsHasEditor = 0x1,
    effFlagsCanReplacing = 0x10,
    effFlagsProgramChunks = 0x20,
    effFlagsIsSynth = 0x100,
};

constexpr std::int32_t effectMagic = 0x56737450; // 'VstP'

// A plugin instance as hosts know it. A host keeps the address until it has closed the effect.
struct AEffect {
    std::int32_t magic;
    std::intptr_t (*dispatcher)(AEffect*, std::int32_t, std::int32_t, std::intptr_t, void*, float);
    void (*process)(AEffect*, float** inputs, float** outputs, std::int32_t frames);
    void (*setParameter)(AEffect*, std::int32_t index, float value);
    float (*getParameter)(AEffect*, std::int32_t index);
    std::int32_t numPrograms;
    std::int32_t numParams;
    std::int32_t numInputs;
    std::int32_t numOutputs;
    std::int32_t flags;
    std::intptr_t resvd1; // Both reserved fields are the host's, which may write them during its first callback.
    std::intptr_t resvd2;
    std::int32_t initialDelay;
    std::int32_t realQualities;
    std::int32_t offQualities;
    float ioRatio;
    void* object;
    void* user;
    std::int32_t uniqueID;
    std::int32_t version;
    void (*processReplacing)(AEffect*, float** inputs, float** outputs, std::int32_t frames);
    void (*processDoubleReplacing)(AEffect*, double** inputs, double** outputs, std::int32_t frames);
    char future[56];
};
static_assert(sizeof(AEffect) == 192);

} // namespace Vst2
