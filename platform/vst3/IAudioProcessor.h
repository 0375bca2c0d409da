/*
 * Defines the audio side of a plugin and the structures that a host passes to it by address. The
 * host agrees on bus arrangements and sample size, calls setupProcessing while the component is
 * inactive, and then calls process once per block. ProcessData carries that block's audio,
 * parameter changes, events and transport. The layouts are a binary contract with the host, which
 * the size checks guard.
 */
#pragma once

#include "platform/vst3/FUnknown.h"
#include "platform/vst3/IEventList.h"
#include "platform/vst3/IParameterChanges.h"
#include "platform/vst3/ProcessContext.h"
#include "platform/vst3/SpeakerArrangement.h"

namespace Steinberg::Vst {

enum SymbolicSampleSize : std::int32_t { kSample32, kSample64 };
enum ProcessMode : std::int32_t { kRealtime, kPrefetch, kOffline };

// A value for getTailSamples: the output never falls silent by itself.
constexpr std::uint32_t kInfiniteTail = 0xFFFFFFFF;

struct ProcessSetup {
    std::int32_t processMode;
    std::int32_t symbolicSampleSize;
    std::int32_t maxSamplesPerBlock;
    double sampleRate;
};
// Three 32-bit numbers take 12 bytes, and 4 bytes of padding align the double: 12 + 4 + 8 = 24.
static_assert(sizeof(ProcessSetup) == 24);

// The channels of one bus. Hosts may leave out channels or their buffers while a bus is inactive.
struct AudioBusBuffers {
    std::int32_t numChannels;
    // For a stereo bus, 3 means that both channels are silent.
    std::uint64_t silenceFlags; // Bit n: channel n holds only zeros.
    float** channelBuffers32;
};
static_assert(sizeof(AudioBusBuffers) == 24);

struct ProcessData {
    std::int32_t processMode;
    std::int32_t symbolicSampleSize;
    // May be 0 when a host only wants to deliver parameter changes, so the buffers must not be
    // relied on then.
    std::int32_t numSamples;
    std::int32_t numInputs; // Buses, not channels; the last ones may be left out.
    std::int32_t numOutputs;
    AudioBusBuffers* inputs;
    AudioBusBuffers* outputs;
    IParameterChanges* inputParameterChanges;
    IParameterChanges* outputParameterChanges;
    // Hosts may pass null for the event lists and for the context.
    IEventList* inputEvents;
    IEventList* outputEvents;
    ProcessContext* processContext;
};
// Five numbers, 4 bytes of padding and seven 8-byte pointers: 20 + 4 + 56 = 80. This holds for
// 64-bit builds only.
static_assert(sizeof(ProcessData) == 80);

class IAudioProcessor : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x42043F99, 0xB7DA453C, 0xA569E79D, 0x9AAEC33D);

    virtual Result setBusArrangements(
        SpeakerArrangement* inputs, std::int32_t inputCount, SpeakerArrangement* outputs, std::int32_t outputCount)
        = 0;
    virtual Result getBusArrangement(std::int32_t direction, std::int32_t index, SpeakerArrangement& arrangement) = 0;
    virtual Result canProcessSampleSize(std::int32_t symbolicSampleSize) = 0;
    virtual std::uint32_t getLatencySamples() = 0;
    virtual Result setupProcessing(ProcessSetup& setup) = 0;
    virtual Result setProcessing(bool on) = 0;
    // Runs on the host's audio thread, so it must not block or wait.
    virtual Result process(ProcessData& data) = 0;
    virtual std::uint32_t getTailSamples() = 0;

protected:
    ~IAudioProcessor() = default;
};

} // namespace Steinberg::Vst
