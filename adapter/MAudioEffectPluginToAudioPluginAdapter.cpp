#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"

#include "adapter/MEffectHost.h"
#include "core/Decibels.h"
#include "plugin/MUserPreferences.h"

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
    auto host = std::make_unique<MEffectHost>(*this, effect, control, parameterPanel);
    MEffectHost& effectHost = *host;
    effect.host = std::move(host);

    effectHost.CreateFixedParameters();
    control.CreateParameters();
    presetTrigger.CreateParameters(*this);
    effectHost.CreateTemporaryParameters();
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

void MAudioEffectPluginToAudioPluginAdapter::StoreContents(const MXMLDocument& document)
{
    MControlSettings controlSettings = control.GetSettings();
    if (document.IsSaving()) {
        effect.Save(document.GetElement());
        controlSettings.Store(document, *this);
    } else {
        controlSettings.Store(document, *this);
        effect.Load(document.GetElement());
        control.Swap(controlSettings);
    }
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

void MAudioEffectPluginToAudioPluginAdapter::PrepareEffect(int channelCount, double sampleRate)
{
    effect.Prepare(channelCount, sampleRate);
    control.GetMIDI().Reset();
}

void MAudioEffectPluginToAudioPluginAdapter::PrepareSubBlockLimits()
{
    maximalSubBlock = std::max<int>(effect.description.maximalBlockSize, 1);
    rampSubBlock = state.GetModulationBlockSize();
    if (control.PrepareSwitches() && rampSubBlock > 0)
        maximalSubBlock = std::min(maximalSubBlock, rampSubBlock);
}

void MAudioEffectPluginToAudioPluginAdapter::PrepareForProcessingOnce()
{
    if (const int steps = presetTrigger.TakeSteps() + control.GetMIDI().TakePresetSteps()) {
        requestedPresetSteps += steps;
        requests.Wake();
    }
}

void MAudioEffectPluginToAudioPluginAdapter::Process(const float* const* inputs, float* const* outputs, int count)
{
    control.AdvanceSwitches(count);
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
