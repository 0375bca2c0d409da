#pragma once

#include "plugin/MPlugin.h"

// An effect that processes sound.
class MAudioEffectPlugin : public MPlugin {
public:
    // A new effect of the same kind, on which settings can be tried unheard. Null when there can be none.
    virtual std::unique_ptr<MAudioEffectPlugin> CreateAnother() const { return nullptr; }

    // Everything starts again from silence. Blocks may follow.
    void Prepare(int channelCount, double sampleRate);

    // The inputs are channels of the main bus, followed from busStride on by those of the side chain.
    virtual void Process(const float* const* inputs, float* const* outputs, int count) = 0;

    // Audio thread: the next block starts from silence.
    virtual void ForgetSound() { }

    virtual int GetLatency() const { return 0; }
    virtual int GetAnalyzerLatency() const { return 0; }
    virtual void FeedAnalyzerSilence(int /*count*/) { }

protected:
    virtual void PrepareProcessing(int channelCount, double sampleRate) = 0;
};
