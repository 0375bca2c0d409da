#pragma once

#include "platform/FixedText.h"
#include "platform/vst2/AEffEditor.h"
#include "platform/vst2/AEffect.h"
#include "platform/vst2/Opcodes.h"
#include "platform/vst2/VstEvents.h"
#include "platform/vst2/VstPinProperties.h"
#include "platform/vst2/VstSpeakerArrangement.h"
#include "platform/vst2/VstTimeInfo.h"
#include <atomic>
#include <memory>
#include <string_view>

namespace Vst2 {

// Hosts give parameter texts more room than the formal 8 bytes; 24 characters fit everywhere.
using ParameterText = FixedText<char, 25>;

// One plugin instance for a VST 2.4 host: keeps the effect record, leads the host's calls to the virtual operations
// below and answers all others. The host deletes it by closing the effect.
//
// Operations are called only with what makes sense: indices lie within the record's counts, and data that the call
// needs is there. No exception may leave them, since it would end the host.
class AudioEffectX {
public:
    AudioEffectX(audioMasterCallback host, std::int32_t numParams);
    AudioEffectX(const AudioEffectX&) = delete;
    virtual ~AudioEffectX() = default;

    AEffect* getAeffect() { return &effect; }

    // Audio. process adds to the outputs, processReplacing overwrites them; outputs may be the inputs.
    virtual void process(float** inputs, float** outputs, std::int32_t frames) = 0;
    virtual void processReplacing(float** inputs, float** outputs, std::int32_t frames) = 0;
    virtual bool processEvents(VstEvents&) { return false; }
    virtual void resume() { }
    virtual void suspend() { }
    virtual void setSampleRate(float rate) { sampleRate = rate; }
    virtual void setBlockSize(std::int32_t frames) { blockSize = frames; }
    virtual bool setBypass(bool) { return false; }

    // Parameters; these calls come from any thread.
    virtual void setParameter(std::int32_t index, float value) = 0;
    virtual float getParameter(std::int32_t index) = 0;
    virtual void getParameterName(std::int32_t, ParameterText&) { }
    virtual void getParameterDisplay(std::int32_t, ParameterText&) { }
    virtual void getParameterLabel(std::int32_t, ParameterText&) { }

    // Identity and abilities. canDo answers 1 for yes, -1 for no and 0 for unknown.
    virtual bool getEffectName(FixedText<char, 32>&) { return false; }
    virtual bool getVendorString(FixedText<char, 64>&) { return false; }
    virtual bool getProductString(FixedText<char, 64>&) { return false; }
    virtual std::int32_t canDo(std::string_view) { return 0; }

    // Channels.
    virtual bool getInputProperties(std::int32_t, VstPinProperties&) { return false; }
    virtual bool getOutputProperties(std::int32_t, VstPinProperties&) { return false; }
    virtual bool setSpeakerArrangement(const VstSpeakerArrangement* /*input*/, const VstSpeakerArrangement* /*output*/)
    {
        return false;
    }

    // State. The bytes that getChunk hands out must stay until its next call or the end of the instance.
    virtual std::int32_t getChunk(void** /*data*/, bool /*isPreset*/) { return 0; }
    virtual bool setChunk(const void* /*data*/, std::int32_t /*byteSize*/, bool /*isPreset*/) { return false; }

protected:
    std::intptr_t CallHost(
        std::int32_t opcode, std::int32_t index = 0, std::intptr_t value = 0, void* data = nullptr, float opt = 0);
    void setParameterAutomated(std::int32_t index, float value);
    void setEditor(std::unique_ptr<AEffEditor>);
    void setInitialDelay(std::int32_t samples) { std::atomic_ref(effect.initialDelay) = samples; }
    // To be called only when channels or latency really changed: many hosts switch the effect off and on in response.
    bool ioChanged() { return CallHost(audioMasterIOChanged) != 0; }
    bool sizeWindow(std::int32_t width, std::int32_t height)
    {
        return CallHost(audioMasterSizeWindow, width, height) != 0;
    }
    void wantEvents() { CallHost(audioMasterWantMidi, 0, 1); }
    bool isRenderingOffline()
    {
        constexpr int offlineLevel = 4;
        return CallHost(audioMasterGetCurrentProcessLevel) == offlineLevel;
    }
    const VstTimeInfo* getTimeInfo(std::int32_t filter);

    AEffect effect;
    float sampleRate = 44100;
    std::int32_t blockSize = 1024;

private:
    std::intptr_t Dispatch(std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data, float opt);
    std::intptr_t DispatchToEditor(std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data);

    audioMasterCallback host;
    std::unique_ptr<AEffEditor> editor;
    ERect editorRect{}; // A member, because the host reads it after effEditGetRect has returned.
};

} // namespace Vst2
