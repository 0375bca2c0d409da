#include "engine/ValtrixProcessor.h"
#include <algorithm>

void ValtrixProcessor::Prepare(int newChannelCount, double newSampleRate)
{
    channelCount = newChannelCount;
    sampleRate = newSampleRate;
    Reset();
}

void ValtrixProcessor::Reset() { }

void ValtrixProcessor::UpdateBands(const Settings&) { }

void ValtrixProcessor::Process(
    const float* const* inputs, const float* const* /*sideChains*/, float* const* outputs, int count)
{
    for (int channel = 0; channel < channelCount; ++channel)
        if (inputs[channel] != outputs[channel])
            std::copy_n(inputs[channel], count, outputs[channel]);
}
