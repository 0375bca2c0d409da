#pragma once

#include "dsp/MChannelLayout.h"
#include "dsp/MSampleBuffers.h"

// Sanitizes the host's buffers for a block, so that processing can rely on this: every channel has a buffer, no two
// outputs share one, no input is also an output, and all input samples are finite.
class MHostBuffers {
public:
    void Prepare(const MChannelLayout& newLayout, int blockSize);

    // A missing input repeats the one before it, or is silent when the host says that it isn't connected; a mono input
    // feeds all channels. Outputs that the host hasn't connected go to scratch buffers.
    void Connect(const float* const* hostInputs, float* const* hostOutputs, int count, bool replacing);
    const float* const* GetInputs() const { return inputs; }
    float* const* GetOutputs() const { return outputs; }

    // Finishes the block: in accumulating mode, adds the outputs to the host's buffers.
    void Deliver(float* const* hostOutputs, int count);

private:
    void ConnectInputs(const float* const* hostInputs, float* const* hostOutputs, int count);
    void MixSideChain(int bus, const float* right, int count);
    void ConnectOutputs(float* const* hostOutputs, int count);
    bool IsOutput(float* const* hostOutputs, int channels, const float* buffer) const;

    MChannelLayout layout;
    bool replaces = true;
    MSampleBuffers silence;
    MSampleBuffers inputCopies;
    MSampleBuffers ownOutputs;
    const float* inputs[maximalChannels] = {};
    float* outputs[maximalChannels] = {};
};
