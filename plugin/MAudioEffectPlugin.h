#pragma once

#include "plugin/MPlugin.h"

// The base of effects that process audio.
class MAudioEffectPlugin : public MPlugin {
public:
    // A new effect of the same kind, on which settings can be tried unheard. Null when there can be none.
    virtual std::unique_ptr<MAudioEffectPlugin> CreateAnother() const { return nullptr; }

    // Prepares processing and clears all audio state. Call it before the first block.
    void Prepare(int channelCount, double sampleRate);

    // The inputs are channels of the main bus, followed from busStride on by those of the side chain.
    virtual void Process(const float* const* inputs, float* const* outputs, int count) = 0;

    // Audio thread: in place of Process while the plugin is bypassed, for displays only, and while there are any.
    virtual bool IsDisplayed() const { return false; }
    virtual void ProcessBypassed(const float* const* /*inputs*/, int /*count*/) { }

    // Audio thread: the next block starts from silence.
    virtual void ForgetSound() { }

    // By how many dB the output rises for each dB of the gain parameter. The effect lock is held.
    virtual double GetHeardShareOfGain() const { return 1; }

    // Whether the user listens to a part of the sound alone. The effect lock is held.
    virtual bool IsPartHeard() const { return false; }
    // Whether the latest samples were on their way to other settings. The effect lock is held.
    virtual bool IsChanging() const { return false; }

    virtual int GetLatency() const { return 0; }
    // How many samples the effect sounds on after its input has ended. Any thread may ask at any time.
    virtual int GetAnalyzerLatency() { return 0; }
    virtual void FeedAnalyzerSilence(int /*count*/) { }

protected:
    virtual void PrepareProcessing(int channelCount, double sampleRate) = 0;
};
