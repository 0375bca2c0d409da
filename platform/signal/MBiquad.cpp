#include "platform/signal/MBiquad.h"
#include "platform/signal/MFlushDenormals.h"

static double Step(const MBiquadTaps& taps, MBiquadMemory& memory, double x)
{
    const double y = taps.b0 * x + memory.s1;
    memory.s1 = taps.b1 * x - taps.a1 * y + memory.s2;
    memory.s2 = taps.b2 * x - taps.a2 * y;
    return y;
}

void ProcessBiquads(
    std::span<const MBiquadStage> stages, const float* const* in, float* const* out, int channelCount, int count)
{
    const MFlushDenormals flush;
    for (int channel = 0; channel < channelCount; ++channel) {
        for (int i = 0; i < count; ++i) {
            double x = in[channel][i];
            for (const MBiquadStage& stage : stages)
                x = Step(*stage.taps, stage.memory[channel], x);
            out[channel][i] = static_cast<float>(x);
        }
    }
}

void ProcessMovingBiquad(const MBiquadTaps* taps, MBiquadMemory* memory, const float* const* in, float* const* out,
    int channelCount, int count)
{
    const MFlushDenormals flush;
    for (int channel = 0; channel < channelCount; ++channel) {
        for (int i = 0; i < count; ++i)
            out[channel][i] = static_cast<float>(Step(taps[i], memory[channel], in[channel][i]));
    }
}

void MBiquad::Process(const float* in, float* out, int count)
{
    const MBiquadStage stage{ &taps, &memory };
    ProcessBiquads({ &stage, 1 }, &in, &out, 1, count);
}
