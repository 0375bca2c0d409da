#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"

#include "adapter/MEffectHost.h"
#include "core/Decibels.h"
#include "core/MGuard.h"
#include "plugin/MUserPreferences.h"

#include <algorithm>

MAudioEffectPluginToAudioPluginAdapter::MAudioEffectPluginToAudioPluginAdapter(
    const MString& name, std::unique_ptr<MAudioEffectPlugin> newEffect)
    : presets(MPresetKind::Plugin(name), *this)
    , activePresets(name)
    , ownedEffect(std::move(newEffect))
    , effect(*ownedEffect)
{
    productName = name;
    receivesMIDI = true;
    usesTransport = effect.description.usesTransport;
    effect.description.midiState = &midiState;
    effect.lock = &locks.effect;
    if (MMIDIListener* receiver = effect.description.midiReceiver) {
        receiver->channelMask = ~0u;
        midiListeners.Insert(0, receiver); // it hears a message before the controllers act on it
    }
    control.GetMIDI().stepPresets = [this](int steps) { RequestPresetSteps(steps); };
    presetDocument.SetPath(MGuard("MPresetFile::GetPath", MString(), [&] { return presets.library.GetPath(); }));
    NameChannels();
    CreateAutomationAdapters();
    onInitProcessing.Connect(this, &MAudioEffectPluginToAudioPluginAdapter::InitProcessingGUI);
}

MAudioEffectPluginToAudioPluginAdapter::~MAudioEffectPluginToAudioPluginAdapter()
{
    requests.Stop();
    editor.Destroy();
    // The adapters refer to the effect, so they have to go before it.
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

int MAudioEffectPluginToAudioPluginAdapter::GetInputBusCount() const
{
    return std::min(MAudioPlugin::GetInputBusCount(), effect.description.maximalInputBuses);
}

// The order of these steps, and the record tags, fix the numbers that hosts know the parameters by.
void MAudioEffectPluginToAudioPluginAdapter::CreateAutomationAdapters()
{
    auto host = std::make_unique<MEffectHost>(*this, effect, control);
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
    // The latency may depend on the sample rate.
    UpdateLatency();
}

void MAudioEffectPluginToAudioPluginAdapter::PrepareProcessing()
{
    MAudioPlugin::InitProcessing();
    ++meters.resetCount;
    if (editor.IsOpen())
        MGuard("MAudioEffectPluginToAudioPluginAdapter::PrepareProcessing", [&] { onInitProcessing.Post({}); });
}

void MAudioEffectPluginToAudioPluginAdapter::ChangeSettings(const SettingsLoad& load)
{
    {
        const MLocker settled(settingsLock);
        MSettingsChange change;
        MProcessingSettings processing = settings;
        load(change, processing);
        change.Add([this] {
            interpolation.Reset();
            ++settingsChangeCount;
        });
        if (processing == settings)
            return change.Commit(locks.effect);

        const MPluginLocker stopped(locks);
        std::swap(settings, processing);
        try {
            PrepareProcessing();
        } catch (...) {
            settings = processing;
            throw;
        }
        change.Commit(locks.effect);
    }
    UpdateLatency();
}

void MAudioEffectPluginToAudioPluginAdapter::ChangeProcessing(const std::function<void(MProcessingSettings&)>& edit)
{
    ChangeSettings([&](MSettingsChange&, MProcessingSettings& processing) { edit(processing); });
}

MLive<MProcessingSettings> MAudioEffectPluginToAudioPluginAdapter::GetLiveProcessing()
{
    return MLive<MProcessingSettings>({ .changeCount = [this] { return std::uint64_t(settingsChangeCount); },
        .read =
            [this](MProcessingSettings& copy) {
                const MLocker settled(settingsLock);
                copy = settings;
            },
        .change = [this](const auto& edit) { ChangeProcessing(edit); } });
}

void MAudioEffectPluginToAudioPluginAdapter::ChangeParameters(const std::function<void()>& edit)
{
    ChangeSettings([&](MSettingsChange& change, MProcessingSettings&) {
        change.Add([&] {
            edit();
            effect.NeedUpdate();
        });
    });
}

void MAudioEffectPluginToAudioPluginAdapter::Store(const MXMLDocument& document)
{
    // Pending MIDI requests belong in a saved document, and must not be applied on top of a loaded one. But the host
    // mustn't wait for a preset library that another program holds: the preset step then comes after the save.
    if (document.IsLoading())
        requestedPresetSteps = 0;
    ServeRequestsNow();
    MGuard("MAudioEffectPluginToAudioPluginAdapter::Store", [&] {
        if (const auto library = requestedPresetSteps != 0 ? presets.library.TryRead() : std::nullopt)
            StepThroughPresets(*library);
    });
    StoreAside(document, [&](MSettingsChange& change, MProcessingSettings& processing) {
        StoreSetup(document, change, processing);
        StoreContents(document, change);
    });
}

void MAudioEffectPluginToAudioPluginAdapter::StoreSettings(const MXMLDocument& document)
{
    StoreAside(document, [&](MSettingsChange& change, MProcessingSettings&) { StoreContents(document, change); });
}

void MAudioEffectPluginToAudioPluginAdapter::StoreAside(const MXMLDocument& document, const SettingsLoad& store)
{
    if (document.IsLoading())
        return ChangeSettings(store);
    const MLocker settled(settingsLock);
    MSettingsChange unused;
    MProcessingSettings processing = settings;
    store(unused, processing);
}

void MAudioEffectPluginToAudioPluginAdapter::StoreSetup(
    const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing)
{
    state.StoreSetup(document, change, processing);
}

void MAudioEffectPluginToAudioPluginAdapter::StoreContents(const MXMLDocument& document, MSettingsChange& change)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving() && ownSettings) {
        for (const MAttribute& attribute : ownSettings->document.GetAttributes())
            element.SetAttribute(attribute.name, attribute.value);
        return element.CopySubItems(ownSettings->document);
    }
    if (document.IsSaving()) {
        effect.Save(element);
    } else {
        effect.Load(element, change);
        change.Add([this] { ForgetAutoGain(); });
        change.Replace(ownSettings).reset();
        change.AddAfterwards([this] {
            if (editor.IsOpen())
                MGuard("MAudioEffectPluginToAudioPluginAdapter::StoreContents", [&] { onLoad.Post({}); });
        });
    }
    MControlSettings controlSettings = control.GetSettings();
    controlSettings.Store(document, *this);
    change.Add([this, loaded = std::move(controlSettings)]() mutable {
        control.Swap(loaded);
        control.GetMIDI().Reset();
    });
    change.Replace(activePreset).Store(document);
    MPresetMark::Store(document, change.Replace(presets.current));
}

bool MAudioEffectPluginToAudioPluginAdapter::ApplyGainCorrection(double factor)
{
    // The factor is NaN when silence was matched with silence.
    if (!(factor >= 0))
        return false;
    for (MPluginParameter& parameter : effect.description.parameters)
        if (parameter.isGain) {
            {
                const MLocker held(locks.effect);
                const double before = parameter.value, share = effect.GetHeardShareOfGain();
                if (share > 0) {
                    // At a low dry/wet, a great gain is hardly heard until dry/wet is turned up, and would blast then.
                    // So above 0 dB the gain is at most twice what is missing without it.
                    const double missing = ToDecibels(factor), loudest = 2 * (missing + before * share);
                    parameter.value = std::min(before + missing / share, std::max({ before, 0.0, loudest }));
                }
                parameter.ClampValue();
                HandOverAutoGain(ToAmplitude((parameter.value - before) * share));
            }
            haveValuesChanged = true;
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
    interpolation.Reset();
    InitProcessing();
}

void MAudioEffectPluginToAudioPluginAdapter::InitProcessingGUI(const MOnNotifyParams&)
{
    if (effect.editor)
        effect.editor->InitProcessingGUI();
}

void MAudioEffectPluginToAudioPluginAdapter::FinishRequests()
{
    // Read before locking, so that the lock waits for steps that are under way.
    const bool hasSteps = requestedPresetSteps != 0;
    ServeRequestsNow();
    if (!hasSteps)
        return;
    // The file is waited for with no lock held, or the host's saves would wait too.
    const auto library
        = MGuard("MPresetFile::Read", std::optional<MPresetFolder>(), [&] { return presets.library.Read(); });
    if (library)
        MGuard("MAudioEffectPluginToAudioPluginAdapter::StepThroughPresets", [&] { StepThroughPresets(*library); });
    else
        requestedPresetSteps = 0;
}

void MAudioEffectPluginToAudioPluginAdapter::ServeRequestsNow()
{
    const MLocker settled(settingsLock);
    MGuard("MAudioEffectPluginToAudioPluginAdapter::ServeRequests", [&] { ServeRequests(); });
}

void MAudioEffectPluginToAudioPluginAdapter::SendAutomationToHost(int index, double value)
{
    MAudioPlugin::SendAutomationToHost(index, value);
    for (int number = 0; number < MControlSettings::multiParameterCount; ++number)
        control.GetMultiParameter(number).RecordParameterChange(index, value);
}

// Steps are taken and loaded in one hold of the lock: a thread that finds none pending and then takes the lock can rely
// on their being done.
void MAudioEffectPluginToAudioPluginAdapter::StepThroughPresets(const MPresetFolder& library)
{
    const MLocker settled(settingsLock);
    if (const int steps = requestedPresetSteps.exchange(0))
        presets.LoadPresetByOffset(library, steps);
}

void MAudioEffectPluginToAudioPluginAdapter::PrepareEffect(int channelCount, double sampleRate)
{
    effect.Prepare(channelCount, sampleRate);
    effect.description.isMidSide = GetChannelModeInfo(settings.channelMode).midSide;
    effectSampleRate = sampleRate;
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
    if (const int steps = presetTrigger.TakeSteps())
        RequestPresetSteps(steps);
}

void MAudioEffectPluginToAudioPluginAdapter::RequestPresetSteps(int steps)
{
    requestedPresetSteps += steps;
    requests.Wake();
}

void MAudioEffectPluginToAudioPluginAdapter::Process(const float* const* inputs, float* const* outputs, int count)
{
    control.AdvanceSwitches(count);
    effect.Process(inputs, outputs, count);
    if (effect.description.reportsGainReduction && editor.IsOpen())
        MeasureGainReduction(count);
}

void MAudioEffectPluginToAudioPluginAdapter::AfterProcess(
    const float* const* inputs, const float* const* outputs, int count)
{
    if (!editor.IsOpen())
        return;
    const MChannelLayout& layout = GetChannelLayout();
    const float* const* channels = ChooseChannels(inputs, layout.inputBuses, count);
    meters.input.Measure(channels, layout.effectChannels, count, GetSampleRate());
    if (layout.inputBuses > 1)
        meters.sideChain.Measure(channels + busStride, layout.effectChannels, count, GetSampleRate());
    channels = ChooseChannels(outputs, 1, count);
    meters.output.Measure(channels, layout.effectChannels, count, GetSampleRate());
}

void MAudioEffectPluginToAudioPluginAdapter::MeasureGainReduction(int count)
{
    const int channelCount = GetChannelLayout().effectChannels;
    for (int channel = 0; channel < channelCount; ++channel)
        meters.gainReduction.Raise(channel, 1 - effect.description.gainFactors[channel]);
    meters.gainReduction.Advance(channelCount, count, effectSampleRate);
    effect.description.gainFactors.fill(1);
}
