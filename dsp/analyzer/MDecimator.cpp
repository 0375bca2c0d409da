#include "dsp/analyzer/MDecimator.h"

MDecimator::MDecimator(int factor, double cutOff, double sampleRate)
    : factor(factor)
{
    constexpr int eighthOrder = 4;
    if (factor > 1)
        lowPass.DesignLowPass(cutOff, sampleRate, eighthOrder);
}

std::span<const float> MDecimator::Process(std::span<const float> samples, float* room)
{
    if (factor == 1)
        return samples;
    const auto count = static_cast<int>(samples.size());
    const float* const source = samples.data();
    lowPass.ProcessBlock(memory, &source, &room, 1, count);

    std::size_t kept = 0;
    for (; toSkip < count; toSkip += factor)
        room[kept++] = room[toSkip];
    toSkip -= count;
    return { room, kept };
}
