#include "platform/signal/MBiquad.h"

#include "platform/signal/Kernels.h"

void ProcessBiquads(
    std::span<const MBiquadStage> stages, const float* const* in, float* const* out, int channelCount, int count)
{
    ChosenKernels()->biquads(stages, in, out, channelCount, count);
}

void ProcessFadingBiquads(
    std::span<const MBiquadStage> stages, MRamp share, float* const* sound, int channelCount, int count)
{
    ChosenKernels()->fadingBiquads(stages, share, sound, channelCount, count);
}

void ProcessMovingBiquad(const MBiquadCoefficients* coefficients, MBiquadMemory* memory, const float* const* in,
    float* const* out, int channelCount, int count)
{
    ChosenKernels()->movingBiquad(coefficients, memory, in, out, channelCount, count);
}

void MBiquad::Process(const float* in, float* out, int count)
{
    const MBiquadStage stage{ &coefficients, &memory };
    ProcessBiquads({ &stage, 1 }, &in, &out, 1, count);
}
