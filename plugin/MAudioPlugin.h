#pragma once

#include "core/MShared.h"
#include "dsp/MAGCProcessor.h"
#include "dsp/MUpsamplingProcessor.h"
#include "io/xml/MXMLDocument.h"
#include "plugin/MAudioPluginAdapter.h"
#include "plugin/MAudioPluginAutomation.h"
#include "plugin/MBypass.h"
#include "plugin/MChannelModeProcessor.h"
#include "plugin/MDeclicker.h"
#include "plugin/MEditorHolder.h"
#include "plugin/MHostBuffers.h"
#include "plugin/MMIDIProcessor.h"
#include "plugin/MModuleUser.h"
#include "plugin/MPluginLocks.h"
#include "plugin/MPresetDocument.h"

#include <algorithm>

// The plugin as hosts see it. The adapters to the plugin formats hold one and call nothing else; a subclass gives it an
// effect. Between the two stands what every effect needs: a chain of processing stages, each a class of its own.
//
//     ProcessAudio      host block: busy, bypassed, up-sampled? auto gain
//       ProcessSubBlocks  channel mode; cut into sub-blocks while parameters or the song move
//         Process           the effect
//
// The host's audio thread calls ProcessAudio and the MIDI operations; it never waits for settings and takes no memory
// in the steady state.
class MAudioPlugin : public MMIDIProcessor, public MAudioPluginAutomation {
    MModuleUser module; // outlives everything else here

public:
    virtual ~MAudioPlugin() = default;

    // --- What the plugin is. Set before a host uses it.

    MString productName;
    MString makerName = "Corvane";
    MString formatName; // the plugin format that it runs in

    // One name for each channel that hosts see, bus after bus.
    MList<MString> inputChannelNames;
    MList<MString> outputChannelNames;
    int channelsPerBus = 2;

    bool receivesMIDI = false;
    bool sendsMIDI = false;
    bool usesTransport = true; // the effect needs the host's song position and tempo

    MAudioPluginAdapter* hostAdapter = nullptr;
    // Call it before the host adapter is destroyed. Once it returns, no thread calls the adapter any more.
    virtual void DetachHost() { hostAdapter = nullptr; }

    // --- Set-up of processing, on any thread but the audio thread.

    // How many channels of each bus the host has connected; -1 when it doesn't say. Raises, and changes nothing, when
    // memory runs out.
    struct ChannelCounts {
        MShared<int> input = -1;
        MShared<int> sideChain = -1;
        MShared<int> output = -1;

        bool operator==(const ChannelCounts&) const = default;
    };
    void SetChannelCounts(const ChannelCounts& counts);
    // The following two need an InitProcessing afterwards.
    void StoreSampleRate(double newSampleRate) { sampleRate = newSampleRate; }
    // The longest block to expect. Longer ones are processed all the same, but the first of them allocates.
    void StoreBlockSize(int count) { blockSize = std::clamp(count, 1, 1 << 16); }
    double GetSampleRate() const { return sampleRate; }

    // Prepares everything for the current settings. Blocks are silent while it runs. When memory runs out it raises,
    // and processing continues with the old set-up.
    virtual void InitProcessing();
    MProcessingSettings settings;
    MShared<bool> bypass;

    // Buses in use; an effect may take fewer than there are names.
    virtual int GetInputBusCount() const { return inputChannelNames.Count() / channelsPerBus; }
    virtual int GetOutputBusCount() const { return outputChannelNames.Count() / channelsPerBus; }
    // The layout as of the last InitProcessing.
    const MChannelLayout& GetChannelLayout() const { return layout; }

    // The latency in samples, for the host to compensate.
    int GetLatency() const;
    // How many samples the plugin keeps sounding after its input has ended; -1 when unknown.
    int GetTailSize() const;
    // Tells the host when the latency has changed. Call it without locks.
    int UpdateLatency();
    // The effect's own latency and tail, in samples at the effect's rate. A tail of -1 is unknown.
    virtual int GetInnerLatency() const { return 0; }
    virtual int GetInnerTailSize() const { return -1; }
    // The level that the output never exceeds; -1 when there is no such limit.
    virtual double GetOutputLimit() const { return -1; }

    // The gain that the automatic gain has found since the last InitProcessing; 0 unless it has had sound to measure.
    double GetMeasuredGain() const { return measuredGain; }

    // --- The audio thread.

    // Set while the host renders offline. Blocks then wait for locks and pending requests, so every render is the same.
    MShared<bool> isOffline;
    int GetAudioTimeout() const { return isOffline ? -1 : 0; } // the audio thread's time-out for locks
    // Does the work that the audio thread has handed to another thread, or waits until it is done. Call it without
    // locks.
    virtual void FinishRequests() { }

    // The arrays are laid out as MChannelLayout.h says; a null stands for a buffer that the host doesn't have. Neither
    // the arrays nor the inputs are changed, and inputs may be outputs. Without `replacing` the sound is added to what
    // the outputs hold.
    void ProcessAudio(const float* const* inputs, float* const* outputs, int count, bool replacing);

    // Send MIDI to the host as part of the current block.
    void GenerateMIDIEvent(int sampleOffset, const MMIDIMessage& message);
    void GenerateNoteEvent(int sampleOffset, int channel, int note, double velocity, bool on);

    // --- Automation and state.

    // Send parameter values to the host, which may record them. Call these without locks. The second sends those that
    // the host doesn't know: it may make an undo step or an automation lane of each.
    void SendAutomationToHost(int index, double value) override;
    void SendChangedValues();
    // Set this, on any thread, after changing many settings at once. The host hears of the values with the editor's
    // next pass, or else along with the next block: calls from a thread that it doesn't know may hang it.
    std::atomic<bool> haveValuesChanged = false;

    // Every level of the plugin saves its settings into the same element, or loads them from there. Raises an exception
    // when that fails.
    virtual void Store(const MXMLDocument& /*document*/) { }

    MPresetDocument presetDocument;

    // Whoever changes settings or adapters takes these locks, in the order of their declaration.
    MPluginLocks locks;

    // A subclass whose members the editor shows has to destroy the editor in its own destructor.
    MEditorHolder editor{ *this };

protected:
    // The last step of InitProcessing that may fail. If it does, the effect has to keep working as before.
    virtual void PrepareEffect(int /*channelCount*/, double /*sampleRate*/) { }

    // Hooks for subclasses. They all run on the audio thread, with processing and effect lock held.

    // Before a block: sets the two sizes below.
    virtual void PrepareSubBlockLimits() { }
    int maximalSubBlock = INT32_MAX; // the effect never gets more samples at once
    int rampSubBlock = 256; // the limit on samples at once while parameters are ramping

    // Called when the bypass ends: the effect has to clear its outdated audio state.
    virtual void ForgetSound() { }
    virtual void PrepareForProcessingOnce() { }
    // Runs the effect on layout.effectChannels channels of each bus. The song's position is in midiState.
    virtual void Process(const float* const* /*inputs*/, float* const* /*outputs*/, int /*count*/) { }
    // In place of Process while the plugin is bypassed: the displays go on, if there are any.
    virtual bool IsDisplayed() const { return false; }
    virtual void ProcessBypassed(const float* const* /*inputs*/, int /*count*/) { }
    // Called at the end of each block, also of a bypassed one, with what enters and what leaves the plugin.
    virtual void AfterProcess(const float* const* /*inputs*/, const float* const* /*outputs*/, int /*count*/) { }
    // Those channels of the first buses that the effect gets. They hold until the next call.
    const float* const* ChooseChannels(const float* const* channels, int busCount, int count)
    {
        return channelModes.Choose(channels, busCount, count);
    }
    // Whether the effect lets only a part of the sound through. The automatic gain stays meanwhile.
    virtual bool IsPartHeard() const { return false; }
    // Whether the latest samples were on their way to other settings, so that what got softer is no pause.
    virtual bool IsChanging() const { return false; }
    // For a subclass that treats the channels which its effect doesn't get. The stages here never call it.
    virtual void ProcessUnchangedChannel(float* /*samples*/, int /*count*/) { }
    // Called after the ramps have moved parameters within a block.
    virtual void UpdateAfterParameterChange() { }

    // Call it with the effect lock held, when the effect's own output gain is raised by a factor: it leaves the
    // automatic gain in the same moment.
    void HandOverAutoGain(double factor);
    // Call it with the effect lock held, when the effect gets other settings as a whole.
    void ForgetAutoGain() { autoGain.Forget(); }

private:
    MChannelLayout FindLayout() const;
    void Declick(int count);
    void ProcessBlock(const float* const* inputs, float* const* outputs, int count);
    void ShowBypassed(const float* const* inputs, int count);
    void SilenceOverflow(float* const* outputs, int count);
    void ProcessSubBlocks(const float* const* inputs, float* const* outputs, int count);

    MChannelLayout layout;
    ChannelCounts connected;
    MShared<double> sampleRate = 44100;
    MShared<int> blockSize = 1024;
    std::atomic<int> reportedLatency = 0;

    // Why the next block starts from silence: the host has restarted processing, or changed settings have interrupted
    // it.
    enum class Restart { None, ByHost, BySettings };
    Restart restart = Restart::ByHost;
    MProcessingSettings preparedSettings;
    MDeclicker declicker;

    MHostBuffers hostBuffers;
    MBypass bypassed;
    MAGCProcessor autoGain;
    bool matchesGain = false;
    MShared<double> measuredGain;
    MUpsamplingProcessor upsampling;
    MChannelModeProcessor channelModes;
};
