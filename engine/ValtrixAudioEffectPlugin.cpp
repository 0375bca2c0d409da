#include "engine/ValtrixAudioEffectPlugin.h"

#include "core/threads/MLocker.h"
#include "dsp/MChannelLayout.h"

using Parameter = EffectParameters::Index;

ValtrixAudioEffectPlugin::ValtrixAudioEffectPlugin()
{
    description.parameters = parameters.records;
    description.automationGroups = automationGroups;
    description.inputBusCount = 2;
    description.panelLayout.scrolls = false;
}

std::unique_ptr<MAudioEffectPlugin> ValtrixAudioEffectPlugin::CreateAnother() const
{
    return std::make_unique<ValtrixAudioEffectPlugin>();
}

void ValtrixAudioEffectPlugin::PrepareProcessing(int channelCount, double sampleRate)
{
    analyzer.SetSampleRate(sampleRate);
    const MLocker held(lock);
    channelCount = std::clamp(channelCount, 0, ValtrixProcessor::maximalBusChannels);
    processor.Prepare(channelCount, sampleRate);
    preparedChannels = channelCount;
    isPrepared = sampleRate > 0;
    preparedRate = sampleRate;
}

void ValtrixAudioEffectPlugin::ApplyParameters()
{
    const MLocker held(lock);
    if (!isPrepared)
        return;
    processor.UpdateBands(GetSettings(model));
    if (host)
        host->OnRebuilt();
}

EqualizerSettings ValtrixAudioEffectPlugin::GetSettings(const MEqualizerBase& equalizer) const
{
    return {
        .bands = equalizer.bands,
        .wetAmount = parameters.GetAsStored(Parameter::DryWet),
        .highPass = parameters.GetAsStored(Parameter::HighPass),
        .lowPass = parameters.GetAsStored(Parameter::LowPass),
        .highPassOrder = static_cast<int>(equalizer.highPassType),
        .lowPassOrder = static_cast<int>(equalizer.lowPassType),
        .listening = equalizer.listening,
    };
}

void ValtrixAudioEffectPlugin::Process(const float* const* inputs, float* const* outputs, int count)
{
    const MLocker held(lock);
    blockCount = blockCount + 1;
    ApplyPendingUpdate();
    processor.SetLevels({
        .inputGain = parameters.GetAsStored(Parameter::InputGain),
        .outputGain = parameters.GetAsStored(Parameter::OutputGain),
        .softSaturation = parameters.GetAsStored(Parameter::SoftSaturation),
    });
    // Feed the analyzer before processing: the outputs may overwrite any input.
    FeedAnalyzer(MSpectralAnalyzer::Source::Input, inputs, count);
    FeedAnalyzer(MSpectralAnalyzer::Source::SideChain, inputs + busStride, count);
    processor.Process(inputs, inputs + busStride, outputs, count);
    FeedAnalyzer(MSpectralAnalyzer::Source::Output, outputs, count);
}

// The analyzer shows what is heard, so that the sound can be compared with and without the equalizer.
void ValtrixAudioEffectPlugin::ProcessBypassed(const float* const* inputs, int count)
{
    const MLocker held(lock);
    FeedAnalyzer(MSpectralAnalyzer::Source::Input, inputs, count);
    FeedAnalyzer(MSpectralAnalyzer::Source::SideChain, inputs + busStride, count);
    FeedAnalyzer(MSpectralAnalyzer::Source::Output, inputs, count);
}

void ValtrixAudioEffectPlugin::FeedAnalyzer(MSpectralAnalyzer::Source source, const float* const* channels, int count)
{
    if (analyzer.GetSource() != source)
        return;
    // A host may leave out the side chain.
    if (std::find(channels, channels + preparedChannels, nullptr) == channels + preparedChannels)
        analyzer.FeedChannels(channels, preparedChannels, count, description.isMidSide);
    else
        analyzer.FeedSilence(count);
}

void ValtrixAudioEffectPlugin::FeedAnalyzerSilence(int count)
{
    const MLocker held(lock);
    analyzer.FeedSilence(count);
}

int ValtrixAudioEffectPlugin::GetAnalyzerLatency()
{
    const MLocker held(lock);
    return isPrepared ? processor.ComputeTail(GetSettings(model)) : 0;
}

void ValtrixAudioEffectPlugin::Randomize(double amount)
{
    MPlugin::Randomize(amount);
    {
        const MLocker held(lock);
        model.RandomizeBands(amount);
    }
    UpdateAfterParameterChange();
}

MLive<MEqualizerBase> ValtrixAudioEffectPlugin::GetEqualizer()
{
    return MLive<MEqualizerBase>({ .changeCount = [this] { return GetChangeCount(); },
        .read =
            [this](MEqualizerBase& copy) {
                const MLocker held(lock);
                copy = model;
            },
        .change = [this](const auto& edit) { ChangeModel(edit); },
        .defaults = std::make_shared<MEqualizerBase>() });
}

MLive<BandPoint> ValtrixAudioEffectPlugin::GetBand(int index)
{
    return GetEqualizer().Part([index](MEqualizerBase& whole) { return &whole.bands.at(index); });
}

void ValtrixAudioEffectPlugin::ChangeModel(const std::function<void(MEqualizerBase&)>& edit)
{
    {
        const MLocker held(lock);
        NeedUpdate(); // also for an edit that fails halfway
        bandAdapter.RememberValues();
        edit(model);
        if (isPrepared)
            processor.Reserve(model.bands);
    }
    bandAdapter.SendChanges();
}

std::unique_ptr<MValueSetting> ValtrixAudioEffectPlugin::GetParameterValue(Parameter index)
{
    return std::make_unique<MValueSetting>(
        EffectParameters::GetSettings()[index], [this, index] { return parameters.Get(index); },
        [this, index](double value) {
            parameters.records[index].value = value;
            NeedUpdate();
            SendParameterChange(index);
            MLiveRound::NoteChange();
        });
}

void ValtrixAudioEffectPlugin::StoreGuiState(const MXMLDocument& document, MSettingsChange& change)
{
    StoreModel(document, change);
    const auto storeFrequency = [&](const char* name, Parameter index) {
        const MSetting& setting = EffectParameters::GetSettings()[index];
        document.StoreInRange(name, change.Replace(parameters.records[index].value), setting.defaultValue,
            setting.range.minimum, setting.range.maximum);
    };
    storeFrequency("HighPassF", Parameter::HighPass);
    storeFrequency("LowPassF", Parameter::LowPass);
    StoreAnalyzer(document.GetSubItem("Analyzer"), change);
    document.Store("BandsPanelCollapsed", change.Replace(isBandsPanelCollapsed), isBandsPanelCollapsed);
}

void ValtrixAudioEffectPlugin::StoreModel(const MXMLDocument& document, MSettingsChange& change)
{
    // The document is read and written outside the lock, so that the audio thread never waits for it.
    MEqualizerBase& copy = [&]() -> MEqualizerBase& {
        const MLocker held(lock);
        return change.Replace(model);
    }();
    copy.Store(document);
    if (document.IsSaving())
        return;
    change.Add([this, &replaced = copy] {
        // The user may have let go of a band since the copy was made.
        model.listening = replaced.listening;
        bandAdapter.RememberValues();
    });
    const MLocker held(lock);
    if (isPrepared)
        processor.Reserve(copy.bands);
}

void ValtrixAudioEffectPlugin::StoreAnalyzer(const MXMLDocument& document, MSettingsChange& change)
{
    MAnalyzerSettings settings = analyzer.GetSettings();
    settings.Store(document);
    if (document.IsLoading())
        change.AddAfterwards([this, setup = MSpectralAnalyzer::Setup(settings)]() mutable { analyzer.Swap(setup); });
}
