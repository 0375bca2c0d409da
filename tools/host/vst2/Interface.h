#pragma once

#include <cstdint>

// The binary interface of VST 2.4, as a host sees it: records whose every byte has its place, and numbers.
namespace host::vst2 {

struct Effect;

using Callback = std::intptr_t (*)(
    Effect* effect, std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data, float option);
using Entry = Effect* (*)(Callback);
using ProcessCall = void (*)(Effect* effect, const float* const* input, float* const* output, std::int32_t frames);

struct Effect {
    std::int32_t magic;
    Callback dispatcher;
    ProcessCall process;
    void (*setParameter)(Effect* effect, std::int32_t index, float value);
    float (*getParameter)(Effect* effect, std::int32_t index);
    std::int32_t numPrograms;
    std::int32_t numParams;
    std::int32_t numInputs;
    std::int32_t numOutputs;
    std::int32_t flags;
    std::intptr_t forHost[2];
    std::int32_t initialDelay;
    std::int32_t qualities[2];
    float ioRatio;
    void* object;
    void* user;
    std::int32_t uniqueId;
    std::int32_t version;
    ProcessCall processReplacing;
    void* processDoubleReplacing;
    char future[56];
};
static_assert(sizeof(Effect) == 192);
static_assert(offsetof(Effect, dispatcher) == 8 && offsetof(Effect, numPrograms) == 40);
static_assert(offsetof(Effect, forHost) == 64 && offsetof(Effect, initialDelay) == 80);
static_assert(offsetof(Effect, object) == 96 && offsetof(Effect, processReplacing) == 120);

constexpr std::int32_t effectMagic = 0x56737450;

enum EffectFlag : std::int32_t {
    hasEditor = 0x1,
    canReplace = 0x10,
    hasChunks = 0x20,
    isInstrument = 0x100,
    silentWhenStopped = 0x200,
    canReplaceDouble = 0x1000,
};

// The requests of a host to a plugin.
enum class Ask : std::int32_t {
    open = 0,
    close = 1,
    setProgram = 2,
    getProgram = 3,
    getProgramName = 5,
    getParameterLabel = 6,
    getParameterDisplay = 7,
    getParameterName = 8,
    setSampleRate = 10,
    setBlockSize = 11,
    switchOn = 12,
    getEditorRectangle = 13,
    openEditor = 14,
    closeEditor = 15,
    idleEditor = 19,
    getChunk = 23,
    setChunk = 24,
    processEvents = 25,
    canBeAutomated = 26,
    textToParameter = 27,
    getProgramNameIndexed = 29,
    connectInput = 31,
    connectOutput = 32,
    getInputProperties = 33,
    getOutputProperties = 34,
    getCategory = 35,
    setSpeakerArrangement = 42,
    getEffectName = 45,
    getVendorText = 47,
    getProductText = 48,
    getVendorVersion = 49,
    canDo = 51,
    getTailSize = 52,
    getParameterProperties = 56,
    getVersion = 58,
    pressKey = 59,
    startProcess = 71,
    stopProcess = 72,
    setPrecision = 77,
};

// The requests of a plugin to its host.
enum class HostAsk : std::int32_t {
    automate = 0,
    version = 1,
    currentId = 2,
    idle = 3,
    wantMidi = 6,
    getTime = 7,
    processEvents = 8,
    ioChanged = 13,
    needIdle = 14,
    sizeWindow = 15,
    getSampleRate = 16,
    getBlockSize = 17,
    getProcessLevel = 23,
    getAutomationState = 24,
    getVendorText = 32,
    getProductText = 33,
    getVendorVersion = 34,
    canDo = 37,
    getLanguage = 38,
    updateDisplay = 42,
    beginEdit = 43,
    endEdit = 44,
};

struct Rectangle {
    std::int16_t top;
    std::int16_t left;
    std::int16_t bottom;
    std::int16_t right;
};

struct TimeInfo {
    double samplePosition;
    double sampleRate;
    double nanoSeconds;
    double quarters;
    double tempo;
    double barStart;
    double cycleStart;
    double cycleEnd;
    std::int32_t numerator;
    std::int32_t denominator;
    std::int32_t smpteOffset;
    std::int32_t smpteFrameRate;
    std::int32_t samplesToNextClock;
    std::int32_t flags;
};
static_assert(sizeof(TimeInfo) == 88);

enum TimeFlag : std::int32_t {
    transportChanged = 0x1,
    playing = 0x2,
    nanoSecondsValid = 0x100,
    quartersValid = 0x200,
    tempoValid = 0x400,
    barStartValid = 0x800,
    signatureValid = 0x2000,
};

struct MidiEvent {
    std::int32_t type;
    std::int32_t byteSize;
    std::int32_t offset;
    std::int32_t flags;
    std::int32_t noteLength;
    std::int32_t noteOffset;
    std::uint8_t bytes[4];
    std::int8_t detune;
    std::uint8_t noteOffVelocity;
    std::uint8_t reserved[2];
};
static_assert(sizeof(MidiEvent) == 32 && offsetof(MidiEvent, bytes) == 24);

constexpr std::int32_t midiEventType = 1;

// The head of an event block; one pointer for each event follows it.
struct Events {
    std::int32_t count;
    std::intptr_t reserved;

    MidiEvent** List() { return reinterpret_cast<MidiEvent**>(this + 1); }
};
static_assert(sizeof(Events) == 16);

struct PinProperties {
    char label[64];
    std::int32_t flags;
    std::int32_t arrangement;
    char shortLabel[8];
    char future[48];
};
static_assert(sizeof(PinProperties) == 128);

struct SpeakerArrangement {
    std::int32_t type;
    std::int32_t channels;
    char speakers[8][112];
};
static_assert(sizeof(SpeakerArrangement) == 904);

} // namespace host::vst2
