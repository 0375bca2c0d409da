#include "dsp/MUpsamplingProcessor.h"

void MUpsamplingProcessor::Prepare(
    const MChannelLayout& newLayout, int factor, bool highQuality, double sampleRate, int blockSize)
{
    MUpsamplingProcessor prepared;
    prepared.layout = newLayout;
    prepared.filter.Design(factor, highQuality, sampleRate);
    prepared.upsamplers.resize(prepared.IsOn() ? (newLayout.inputBuses + newLayout.outputBuses) * newLayout.width : 0);
    prepared.buffers.Ensure(static_cast<int>(prepared.upsamplers.size()), prepared.GetCount(blockSize));
    prepared.Clear();
    *this = std::move(prepared);
}

void MUpsamplingProcessor::Clear()
{
    for (MUpsampler& upsampler : upsamplers)
        upsampler.Reset(filter);
}

void MUpsamplingProcessor::Begin(const float* const* inputs, int count)
{
    buffers.Ensure(static_cast<int>(upsamplers.size()), GetCount(count));
    int index = 0;
    for (int bus = 0; bus < layout.inputBuses; ++bus)
        for (int slot = bus * busStride; slot < bus * busStride + layout.width; ++slot) {
            upsamplers[index].Upsample(filter, inputs[slot], buffers[index], count);
            upInputs[slot] = buffers[index++];
        }
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int slot = bus * busStride; slot < bus * busStride + layout.width; ++slot)
            upOutputs[slot] = buffers[index++];
}

void MUpsamplingProcessor::End(float* const* outputs, int count)
{
    int index = layout.inputBuses * layout.width;
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int slot = bus * busStride; slot < bus * busStride + layout.width; ++slot, ++index)
            upsamplers[index].Downsample(filter, buffers[index], outputs[slot], count);
}
