#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"

#include "core/Decibels.h"
#include "plugin/MUserPreferences.h"
#include "values/CreateParameters.h"

#include <algorithm>

MAudioEffectPluginToAudioPluginAdapter::MAudioEffectPluginToAudioPluginAdapter(
    const MString& name, std::unique_ptr<MAudioEffectPlugin> newEffect)
    : ownedEffect(std::move(newEffect))
    , effect(*ownedEffect)
{
    productName = name;
    receivesMIDI = true;
    usesTransport = effect.description.usesTransport;
    effect.description.midiState = &midiState;
    effect.lock = &locks.effect;
    NameChannels();
    CreateAutomationAdapters();
    onInitProcessing.Connect(this, &MAudioEffectPluginToAudioPluginAdapter::InitProcessingGUI);
}

MAudioEffectPluginToAudioPluginAdapter::~MAudioEffectPluginToAudioPluginAdapter()
{
    requests.Stop();
    editor.Destroy();
    // They refer to the effect.
    DestroyAutomationAdapters();
}

void MAudioEffectPluginToAudioPluginAdapter::NameChannels()
{
    const bool surround = MUserPreferences::IsSurroundEnabled();
    channelsPerBus = surround ? busStride : 2;
    const auto nameChannel = [=](int channel) {
        return " " + (surround ? MString::FromInt64(channel) : MString(channel == 0 ? "L" : "R"));
    };
    for (int channel = 0; channel < channelsPerBus; ++channel) {
        inputChannelNames.Add("In" + nameChannel(channel));
        outputChannelNames.Add("Out" + nameChannel(channel));
    }

    const int sideChains = effect.description.inputBusCount - 1;
    for (int number = 1; number <= sideChains; ++number) {
        const MString which = sideChains == 1 ? MString() : " " + MString::FromInt64(number);
        for (int channel = 0; channel < channelsPerBus; ++channel)
            inputChannelNames.Add(
                surround ? "Sidechain" + which + nameChannel(channel) : "Sidechain" + nameChannel(channel) + which);
    }
}

// The order of these steps, and the record tags, fix the numbers that hosts know the parameters by.
void MAudioEffectPluginToAudioPluginAdapter::CreateAutomationAdapters()
{
    for (std::unique_ptr<ParameterBase>& parameter :
        CreateParameters(effect.description.parameters, effect, parameterPanel))
        AddAutomationAdapter(std::move(parameter));
    for (const MPluginAutomationGroup& group : effect.description.automationGroups)
        AddAutomationAdapter(*group.adapter);

    const auto createAll = [this](auto& items) {
        int number = 0;
        for (auto& item : items)
            item.CreateParameters(*this, ++number);
    };
    createAll(multiParameters);
    createAll(controllers);
    createAll(noteControllers);
    presetTrigger.CreateParameters(*this);
    automationCompatibilityMode = MUserPreferences::IsAutomationCompatibilityMode();
    IndexAutomationAdapters();
}

void MAudioEffectPluginToAudioPluginAdapter::DetachHost()
{
    requests.Stop();
    MAudioPlugin::DetachHost();
}

void MAudioEffectPluginToAudioPluginAdapter::InitProcessing()
{
    PrepareProcessing();
    // It may follow from the sample rate.
    UpdateLatency();
}

void MAudioEffectPluginToAudioPluginAdapter::PrepareProcessing()
{
    MAudioPlugin::InitProcessing();
    if (editor.IsOpen())
        onInitProcessing.Post({});
}

void MAudioEffectPluginToAudioPluginAdapter::ChangeSettings(const std::function<void()>& change)
{
    {
        // First: whoever holds the others silences the sound, and must not wait for a save then.
        const MLocker settled(settingsLock);
        const MPluginLocker stopped(locks);
        std::exception_ptr failure;
        try {
            change();
        } catch (...) {
            failure = std::current_exception();
        }
        interpolation.Reset();
        PrepareProcessing();
        if (failure)
            std::rethrow_exception(failure);
    }
    UpdateLatency();
}

void MAudioEffectPluginToAudioPluginAdapter::Store(const MXMLDocument& document)
{
    // What MIDI asked for before belongs into a saved document, and not on top of a loaded one.
    FinishRequests();
    if (document.IsSaving()) {
        const MLocker settled(settingsLock);
        StoreSetup(document);
        StoreContents(document);
        return;
    }
    ChangeSettings([&] {
        StoreContents(document);
        StoreSetup(document);
    });
    MAudioPlugin::Store(document);
}

void MAudioEffectPluginToAudioPluginAdapter::StoreSettings(const MXMLDocument& document)
{
    if (document.IsSaving()) {
        const MLocker settled(settingsLock);
        StoreContents(document);
        return;
    }
    ChangeSettings([&] { StoreContents(document); });
    MAudioPlugin::Store(document);
}

// Documents hold those that are on. The others keep their settings, and are off.
template <typename Controller, std::size_t count>
static void StoreControllers(const MXMLDocument& document, const MString& name, Controller (&controllers)[count])
{
    MXMLElement& element = document.GetElement();
    int number = 0;
    for (Controller& controller : controllers) {
        const MString itemName = name + MString::FromInt64(number++);
        MShared<bool>& enabled = controller.enabled.toggle.value;
        if (document.IsSaving()) {
            element.RemoveSubItems(itemName);
            if (enabled)
                controller.Store(MXMLDocument::Save(element.AddSubItem(itemName)));
        } else if (MXMLElement* stored = element.FindSubItem(itemName)) {
            controller.Store(MXMLDocument::Load(*stored));
        } else {
            enabled = false;
        }
    }
}

void MAudioEffectPluginToAudioPluginAdapter::StoreContents(const MXMLDocument& document)
{
    if (document.IsSaving())
        effect.Save(document.GetElement());
    else
        effect.Load(document.GetElement());
    StoreControllers(document.GetSubItem("Controllers"), "Controller", controllers);
    StoreControllers(document.GetSubItem("NoteControllers"), "NoteController", noteControllers);
    int number = 0;
    for (MMultiParameter& multiParameter : multiParameters)
        multiParameter.Store(document.GetSubItem("MultiParameters"), "MultiParameter" + MString::FromInt64(number++));
    state.StorePresetPosition(document);
}

bool MAudioEffectPluginToAudioPluginAdapter::ApplyGainCorrection(double factor)
{
    // Whoever matches silence with silence divides by nothing.
    if (!(factor >= 0))
        return false;
    for (MPluginParameter& parameter : effect.description.parameters)
        if (parameter.isGain) {
            parameter.real.value = parameter.real.value + ToDecibels(factor);
            parameter.ClampValue();
            editor.Repaint();
            return true;
        }
    return false;
}

void MAudioEffectPluginToAudioPluginAdapter::OnBypassButton()
{
    if (hostAdapter != nullptr)
        hostAdapter->SendBypassAutomation(bypass);
}

void MAudioEffectPluginToAudioPluginAdapter::OnPanicButton()
{
    ChangeSettings([] {});
}

void MAudioEffectPluginToAudioPluginAdapter::InitProcessingGUI(const MOnNotifyParams&)
{
    if (effect.editor)
        effect.editor->InitProcessingGUI();
}

void MAudioEffectPluginToAudioPluginAdapter::FinishRequests()
{
    const MLocker settled(settingsLock);
    MGuard("MAudioEffectPluginToAudioPluginAdapter::ServeRequests", [&] { ServeRequests(); });
}

void MAudioEffectPluginToAudioPluginAdapter::ServeRequests()
{
    if (const int steps = requestedPresetSteps.exchange(0))
        LoadPresetByOffset(steps);
}

void MAudioEffectPluginToAudioPluginAdapter::PrepareSubBlockLimits()
{
    maximalSubBlock = std::max<int>(effect.description.maximalBlockSize, 1);
    rampSubBlock = state.GetModulationBlockSize();
}

void MAudioEffectPluginToAudioPluginAdapter::PrepareForProcessingOnce()
{
    if (const int steps = presetTrigger.TakeSteps()) {
        requestedPresetSteps += steps;
        requests.Wake();
    }
}

void MAudioEffectPluginToAudioPluginAdapter::Process(const float* const* inputs, float* const* outputs, int count)
{
    const MChannelLayout& layout = GetChannelLayout();
    if (editor.IsOpen()) {
        meters.input.Measure(inputs, layout.effectChannels, count);
        if (layout.inputBuses > 1)
            meters.sideChain.Measure(inputs + busStride, layout.effectChannels, count);
    }
    effect.Process(inputs, outputs, count);
    if (editor.IsOpen())
        meters.output.Measure(outputs, layout.effectChannels, count);
}
