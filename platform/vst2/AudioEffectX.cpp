/*
 * Connects the plain C record that a VST 2.4 host knows to the virtual operations of a C++ object.
 * The constructor fills the record with functions that find the object through its object field.
 * Audio and parameter calls go from there straight to the virtual operations, while requests by
 * opcode pass through Dispatch, which answers them itself, leads them to an operation or hands
 * them to the editor. Calls in the other direction go through CallHost.
 */
#include "platform/vst2/AudioEffectX.h"

namespace Vst2 {

// The cast is right only because the constructor stored its this pointer as an AudioEffectX. A
// derived class that put another pointer into the field would break every call from the host.
static AudioEffectX& Object(AEffect* effect)
{
    return *static_cast<AudioEffectX*>(effect->object);
}

static bool Within(std::int32_t index, std::int32_t count)
{
    return index >= 0 && index < count;
}

// A host looks at the record during the very first callback, so it is complete before anybody can make one.
AudioEffectX::AudioEffectX(audioMasterCallback host, std::int32_t numParams)
    : effect{}
    , host(host)
{
    // The record starts zeroed, so whatever isn't set here, such as channel counts, latency and
    // uniqueID, stays 0 until a derived class fills it in.
    effect.magic = effectMagic;
    effect.numParams = numParams;
    effect.flags = effFlagsCanReplacing;
    effect.ioRatio = 1;
    effect.object = this;
    effect.version = 1;
    // These lambdas capture nothing, since only then do they convert to the plain function
    // pointers of the record.
    effect.dispatcher = [](AEffect* effect, std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data,
                            float opt) { return Object(effect).Dispatch(opcode, index, value, data, opt); };
    effect.process = [](AEffect* effect, float** inputs, float** outputs, std::int32_t frames) {
        // Empty and negative blocks end here, so an implementation can count on at least one
        // frame.
        if (frames > 0)
            Object(effect).process(inputs, outputs, frames);
    };
    effect.processReplacing = [](AEffect* effect, float** inputs, float** outputs, std::int32_t frames) {
        if (frames > 0)
            Object(effect).processReplacing(inputs, outputs, frames);
    };
    effect.setParameter = [](AEffect* effect, std::int32_t index, float value) {
        // The count comes from the record at each call. With 3 parameters the indices 0 to 2 pass,
        // while -1 and 3 are dropped.
        if (Within(index, effect->numParams))
            Object(effect).setParameter(index, value);
    };
    effect.getParameter = [](AEffect* effect, std::int32_t index) {
        return Within(index, effect->numParams) ? Object(effect).getParameter(index) : 0.0f;
    };
}

std::intptr_t AudioEffectX::CallHost(
    std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data, float opt)
{
    // Without a callback every request gets 0, which callers have to take as a no or as a missing
    // answer.
    return host ? host(&effect, opcode, index, value, data, opt) : 0;
}

void AudioEffectX::setParameterAutomated(std::int32_t index, float value)
{
    // The plugin's own value changes first, because the host may ask for the parameter while it is
    // still inside the callback.
    setParameter(index, value);
    CallHost(audioMasterAutomate, index, 0, nullptr, value);
}

void AudioEffectX::setEditor(std::unique_ptr<AEffEditor> newEditor)
{
    // The assignment destroys the previous editor. Null is allowed and takes the flag away again,
    // leaving the other flags as they were.
    editor = std::move(newEditor);
    effect.flags = editor ? effect.flags | effFlagsHasEditor : effect.flags & ~effFlagsHasEditor;
}

const VstTimeInfo* AudioEffectX::getTimeInfo(std::int32_t filter)
{
    // The host answers with an address in the form of an integer, so 0 becomes null and callers
    // must check for it.
    return reinterpret_cast<const VstTimeInfo*>(CallHost(audioMasterGetTime, 0, filter));
}

std::intptr_t AudioEffectX::Dispatch(
    std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data, float opt)
{
    switch (opcode) {
    case effClose:
        // The record is a member and goes with the object, so the object must come from new and
        // nothing here may touch a member afterwards.
        delete this;
        return 1;

    case effMainsChanged:
        if (value)
            resume();
        else
            suspend();
        return 0;
    case effSetSampleRate:
        setSampleRate(opt);
        return 0;
    case effSetBlockSize:
        setBlockSize(static_cast<std::int32_t>(value));
        return 0;
    case effSetBlockSizeAndSampleRate:
        setBlockSize(static_cast<std::int32_t>(value));
        setSampleRate(opt);
        return 1;
    case effSetBypass:
        return setBypass(value != 0);
    case effProcessEvents:
        return data && processEvents(*static_cast<VstEvents*>(data));

    case effGetChunk:
        return data ? getChunk(static_cast<void**>(data), index != 0) : 0;
    case effSetChunk:
        // The size is checked at its full width before the cast. Otherwise 4294967300 would be cut
        // to 4 and pass as a tiny chunk.
        return data && value > 0 && value <= INT32_MAX && setChunk(data, static_cast<std::int32_t>(value), index != 0);

    case effGetParamName:
    case effGetParamDisplay:
    case effGetParamLabel:
    case effGetProgramName: {
        if (!data)
            return 0;
        auto& text = *static_cast<ParameterText*>(data);
        // Written before the checks, so the host finds a defined text even when the index is
        // refused or the operation writes nothing. A program name never gets further than this.
        text = "";
        if (opcode == effGetProgramName || !Within(index, effect.numParams))
            return 0;
        if (opcode == effGetParamName)
            getParameterName(index, text);
        else if (opcode == effGetParamDisplay)
            getParameterDisplay(index, text);
        else
            getParameterLabel(index, text);
        return 0;
    }
    case effCanBeAutomated:
        return Within(index, effect.numParams);

    case effGetEffectName:
        return data && getEffectName(*static_cast<FixedText<char, 32>*>(data));
    case effGetVendorString:
        return data && getVendorString(*static_cast<FixedText<char, 64>*>(data));
    case effGetProductString:
        return data && getProductString(*static_cast<FixedText<char, 64>*>(data));
    case effCanDo:
        // The null check has to come first, because a string_view can't be made from a null
        // pointer.
        return data ? canDo(static_cast<const char*>(data)) : 0;
    case effGetPlugCategory:
        return effect.flags & effFlagsIsSynth ? 2 : 0;
    case effGetVstVersion:
        return 2400;

    case effGetInputProperties:
        return data && Within(index, effect.numInputs)
            && getInputProperties(index, *static_cast<VstPinProperties*>(data));
    case effGetOutputProperties:
        return data && Within(index, effect.numOutputs)
            && getOutputProperties(index, *static_cast<VstPinProperties*>(data));
    case effSetSpeakerArrangement:
        // The input arrangement travels in value and the output arrangement in data. Neither is
        // checked here, so an override has to expect null.
        return setSpeakerArrangement(
            reinterpret_cast<const VstSpeakerArrangement*>(value), static_cast<const VstSpeakerArrangement*>(data));
    case effGetSpeakerArrangement:
        // Both places are cleared although the answer is 0, so a host that ignores the answer
        // reads null and not a stray address.
        for (void* answer : { reinterpret_cast<void*>(value), data })
            if (answer)
                *static_cast<VstSpeakerArrangement**>(answer) = nullptr;
        return 0;

    // Old questions that some hosts still ask, with the answers they expect.
    case effIdentify:
        return 0x4E764566; // 'NvEf'
    case effConnectInput:
    case effConnectOutput:
    case effKeysRequired:
    case effGetNumProgramCategories:
        return 1;
    case effGetCurrentMidiProgram:
        return -1;
    case effSetTotalSampleToProcess:
        return value;

    case effEditGetRect:
        if (!data)
            return 0;
        // The size is asked for anew each time, since it may have changed. Without an editor the
        // host still gets a valid address, but the answer is 0.
        if (editor)
            editorRect = editor->getRect();
        *static_cast<ERect**>(data) = &editorRect;
        return editor != nullptr;
    default:
        // This check is what lets DispatchToEditor use the editor without testing it again.
        return editor ? DispatchToEditor(opcode, index, value, data) : 0;
    }
}

std::intptr_t AudioEffectX::DispatchToEditor(std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data)
{
    // For key events the index carries the character and the value the virtual key, of which the
    // cast keeps the low 8 bits. Other opcodes ignore the result.
    const VstKeyCode key{ index, static_cast<std::uint8_t>(value) };
    switch (opcode) {
    case effEditOpen:
        return editor->open(data);
    case effEditClose:
        editor->close();
        return 0;
    case effEditIdle:
        editor->idle();
        return 0;
    case effEditKeyDown:
        return editor->onKeyDown(key);
    case effEditKeyUp:
        return editor->onKeyUp(key);
    default:
        return 0;
    }
}

} // namespace Vst2
