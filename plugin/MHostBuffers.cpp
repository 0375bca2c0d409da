#include "plugin/MHostBuffers.h"

#include "dsp/CopyFinite.h"
#include "platform/signal/Vector.h"

void MHostBuffers::Prepare(const MChannelLayout& newLayout, int blockSize)
{
    layout = newLayout;
    silence.Ensure(1, blockSize);
    inputCopies.Ensure(layout.inputBuses * layout.width, blockSize);
    ownOutputs.Ensure(layout.outputBuses * layout.width, blockSize);
}

void MHostBuffers::Connect(const float* const* hostInputs, float* const* hostOutputs, int count, bool replacing)
{
    replaces = replacing;
    silence.Ensure(1, count);
    inputCopies.Ensure(layout.inputBuses * layout.width, count);
    ownOutputs.Ensure(layout.outputBuses * layout.width, count);
    ConnectInputs(hostInputs, hostOutputs, count);
    ConnectOutputs(hostOutputs, count);
}

// Whether a buffer is among the outputs before the slot `end`.
bool MHostBuffers::IsOutput(float* const* hostOutputs, int end, const float* buffer) const
{
    for (int first = 0; first < end; first += busStride)
        for (int slot = first; slot < std::min(first + layout.channelsPerBus, end); ++slot)
            if (hostOutputs[slot] == buffer)
                return true;
    return false;
}

void MHostBuffers::ConnectInputs(const float* const* hostInputs, float* const* hostOutputs, int count)
{
    for (int bus = 0; bus < layout.inputBuses; ++bus) {
        const int connectedCount = bus == 0 ? layout.connectedInputs : layout.connectedSideChains;
        const float* previous = silence[0];
        for (int channel = 0; channel < layout.width; ++channel) {
            const int slot = bus * busStride + channel;
            const bool isConnected = channel < connectedCount;
            const float* buffer = isConnected && hostInputs != nullptr ? hostInputs[slot] : nullptr;
            if (buffer == nullptr) {
                buffer = isConnected || connectedCount == 1 ? previous : silence[0];
            } else if (!VectorIsFinite(buffer, count)
                || (replaces && IsOutput(hostOutputs, layout.outputBuses * busStride, buffer))) {
                float* copy = inputCopies[bus * layout.width + channel];
                CopyFinite(copy, buffer, count);
                buffer = copy;
            }
            inputs[slot] = previous = buffer;
        }
        if (bus > 0 && layout.width == 1 && connectedCount > 1 && hostInputs != nullptr)
            MixSideChain(bus, hostInputs[bus * busStride + 1], count);
    }
}

// A mono sound listens to both sides of a stereo side chain.
void MHostBuffers::MixSideChain(int bus, const float* right, int count)
{
    if (right == nullptr || !VectorIsFinite(right, count))
        return;
    float* const mixed = inputCopies[bus];
    VectorAdd(mixed, inputs[bus * busStride], right, count);
    VectorMultiply(mixed, count, 0.5f);
    inputs[bus * busStride] = mixed;
}

void MHostBuffers::ConnectOutputs(float* const* hostOutputs, int count)
{
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int channel = 0; channel < layout.channelsPerBus; ++channel) {
            const int slot = bus * busStride + channel;
            float* buffer = hostOutputs[slot];
            const bool usable = replaces && buffer != nullptr && !IsOutput(hostOutputs, slot, buffer);
            if (usable && channel >= layout.connectedOutputs)
                VectorFill(buffer, count, 0);
            if (channel < layout.width)
                outputs[slot]
                    = usable && channel < layout.connectedOutputs ? buffer : ownOutputs[bus * layout.width + channel];
        }
}

void MHostBuffers::Deliver(float* const* hostOutputs, int count)
{
    if (replaces)
        return;
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int channel = 0; channel < layout.connectedOutputs; ++channel) {
            const int slot = bus * busStride + channel;
            float* buffer = hostOutputs[slot];
            if (buffer != nullptr && !IsOutput(hostOutputs, slot, buffer))
                VectorAdd(buffer, buffer, outputs[slot], count);
        }
}
