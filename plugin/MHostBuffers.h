#pragma once

#include "dsp/MChannelLayout.h"
#include "dsp/MSampleBuffers.h"

// Makes of the buffers that a host hands over for a block what processing can rely on: every channel has a buffer, no
// two outputs share one, no input is also an output, and inputs hold nothing but numbers.
class MHostBuffers {
public:
    void Prepare(const MChannelLayout& newLayout, int blockSize);

    // A missing input repeats the one before it, or is silent when the host says that it isn't connected; a mono input
    // feeds both channels of a stereo plugin. What the host doesn't want to hear goes nowhere.
    void Connect(const float* const* hostInputs, float* const* hostOutputs, int count, bool replacing);
    const float* const* GetInputs() const { return inputs; }
    float* const* GetOutputs() const { return outputs; }

    // The block is done. When the host wanted it added to what its buffers hold, this does it.
    void Deliver(float* const* hostOutputs, int count);

private:
    void ConnectInputs(const float* const* hostInputs, float* const* hostOutputs, int count);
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
