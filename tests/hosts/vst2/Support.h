/*
 * Creates a VST2 plugin through its entry point and lets tests load, save, send MIDI and play
 * through the function pointers of the effect, as a host would. The object owns the effect: the
 * destructor closes it, and copying is forbidden so that this happens once. Creation may fail, and
 * apart from Exists and the destructor the methods need an effect, so ask Exists first where that
 * can happen.
 */
#pragma once

#include "core/MGuard.h"
#include "platform/vst2/Entry.h"
#include "platform/vst2/Opcodes.h"
#include "platform/vst2/VstEvents.h"

#include <string>

// A plugin instance, held by a test host that renders offline.
class Vst2Instance {
public:
    static constexpr int blockSize = 64;

    Vst2Instance() = default;
    Vst2Instance(const Vst2Instance&) = delete;
    ~Vst2Instance()
    {
        if (effect)
            Ask(Vst2::effClose);
    }
    bool Exists() const { return effect != nullptr; }

    bool Load(std::string_view state) const
    {
        return Ask(Vst2::effSetChunk, std::ssize(state), const_cast<char*>(state.data()));
    }
    std::string Save() const
    {
        // Remains a valid empty text if the plugin sets no pointer.
        const char* bytes = "";
        const std::size_t size = Ask(Vst2::effGetChunk, 0, &bytes);
        // The bytes belong to the plugin, so they are copied. The copy takes memory as well; if
        // that fails, the guard gives an empty string, just as for a save that has failed.
        return MGuard("Vst2Instance::Save", std::string(), [&] { return std::string(bytes, size); });
    }
    void SetSampleRate(double rate) const
    {
        Ask(Vst2::effSetBlockSizeAndSampleRate, blockSize, nullptr, static_cast<float>(rate));
    }

    void SendMIDI(std::uint8_t status, std::uint8_t data1, std::uint8_t data2 = 0) const
    {
        Vst2::VstMidiEvent event{};
        event.type = Vst2::kVstMidiType;
        event.midiData[0] = status;
        event.midiData[1] = data1;
        event.midiData[2] = data2;
        struct {
            Vst2::VstEvents head;
            Vst2::VstMidiEvent* event;
        } events{ { 1, 0 }, &event };
        Ask(Vst2::effProcessEvents, 0, &events);
    }

    // Plays a square wave of this level into all inputs, and returns the last output sample.
    float Play(float level) const
    {
        float input[blockSize], output[blockSize] = {};
        // Bit 4 of the index flips every 16 samples: 0 to 15 are -level, 16 to 31 are +level. A
        // block holds two whole periods and ends on +level, so blocks join without a break.
        for (int i = 0; i < blockSize; ++i)
            input[i] = i & 16 ? level : -level;
        float* inputs[] = { input, input, input, input };
        // The second output has no buffer, which the plugin has to put up with.
        float* outputs[] = { output, nullptr };
        effect->processReplacing(effect, inputs, outputs, blockSize);
        return output[blockSize - 1];
    }

private:
    static std::intptr_t Answer(Vst2::AEffect*, std::int32_t opcode, std::int32_t, std::intptr_t, void*, float)
    {
        // Level 4 means offline rendering, where the plugin may take its time within a call.
        return opcode == Vst2::audioMasterVersion ? 2400 : opcode == Vst2::audioMasterGetCurrentProcessLevel ? 4 : 0;
    }
    std::intptr_t Ask(std::int32_t opcode, std::intptr_t value = 0, void* data = nullptr, float opt = 0) const
    {
        return effect->dispatcher(effect, opcode, 0, value, data, opt);
    }

    Vst2::AEffect* const effect = VSTPluginMain(Answer);
};
