#include "dsp/analyzer/MSpectralAnalyzer.h"

#include "core/Decibels.h"
#include "core/MGuard.h"
#include "core/threads/MLocker.h"
#include "dsp/MEnvelopeComputer.h"
#include "dsp/analyzer/MAnalysisThread.h"
#include "dsp/analyzer/StoreComparisonData.h"
#include "io/MClipboard.h"
#include "io/xml/MXMLDocument.h"
#include "platform/signal/Vector.h"

#include <algorithm>

namespace {

using ChannelMode = MSpectralAnalyzerChannelMode;
using Display = MSpectralAnalyzer::Display;
using Source = MSpectralAnalyzer::Source;

constexpr const char* clipboardFormat = "MAnalyzerResults";
constexpr int pieceLength = 256;

Source ChooseSource(const MAnalyzerSettings& settings, Display display)
{
    const bool isWatched = display == Display::Shown || (display == Display::Hidden && settings.isEnabledWhenHidden);
    if (!isWatched || !settings.IsAnythingShown() || settings.isFrozen)
        return Source::None;
    if (settings.isPre)
        return Source::Input;
    return settings.usesSideChain ? Source::SideChain : Source::Output;
}

void WriteChosen(MSampleQueue& queue, ChannelMode mode, const float* const* channels, int channelCount, int count)
{
    if (mode != ChannelMode::Mix || channelCount == 1)
        return queue.Write(channels[mode == ChannelMode::Right && channelCount > 1 ? 1 : 0], count);

    const float share = 1 / static_cast<float>(channelCount);
    for (int done = 0; done < count; done += pieceLength) {
        const int length = std::min(pieceLength, count - done);
        float mix[pieceLength];
        VectorScaleCopy(mix, channels[0] + done, length, share);
        for (int channel = 1; channel < channelCount; ++channel)
            VectorAddScaled(mix, channels[channel] + done, length, share);
        queue.Write(mix, length);
    }
}

MSpectrum ComputePrefilterGains(const MAnalyzerSettings& settings)
{
    const MEnvelope& curve = settings.prefilter;
    MSpectrum gains{};
    if (settings.IsAnythingShown() && !curve.points.empty()) {
        MEnvelopeComputer computer;
        computer.Prepare(curve);
        computer.ComputeBlock(
            gains.data(), curve.minX, (curve.maxX - curve.minX) / displayPointCount, displayPointCount);
    }
    // Convert the decibels, which are to be subtracted, into gain factors.
    VectorMultiply(
        gains.data(), displayPointCount, static_cast<float>(std::log(ToAmplitude(-settings.prefilterDepth))));
    VectorExponential(gains.data(), gains.data(), displayPointCount);
    return gains;
}

} // namespace

MSpectralAnalyzer::MSpectralAnalyzer()
    : prefilterGains(ComputePrefilterGains(settings))
    , reader(std::make_unique<MSpectrumReader>())
    , thread(std::make_unique<MAnalysisThread>())
{
}

MSpectralAnalyzer::~MSpectralAnalyzer() = default;

MAnalyzerSettings MSpectralAnalyzer::GetSettings() const
{
    const MLocker held(lock);
    return settings;
}

MLive<MAnalyzerSettings> MSpectralAnalyzer::GetLiveSettings()
{
    return MLive<MAnalyzerSettings>({ .changeCount = [this] { return changeCount.Get(); },
        .read = [this](MAnalyzerSettings& copy) { copy = GetSettings(); },
        .change =
            [this](const auto& edit) {
                const MLocker held(lock); // or a load in between would be undone
                MAnalyzerSettings edited = settings;
                edit(edited);
                Reinitialize(edited);
            } });
}

void MSpectralAnalyzer::Reinitialize(const MAnalyzerSettings& newSettings)
{
    Setup setup(newSettings);
    Swap(setup);
}

MSpectralAnalyzer::Setup::Setup(const MAnalyzerSettings& wanted)
    : settings(wanted)
{
    settings.Clamp();
    prefilterGains = ComputePrefilterGains(settings);
}

void MSpectralAnalyzer::Swap(Setup& setup) noexcept
{
    const MLocker held(lock);
    std::swap(settings, setup.settings);
    std::swap(prefilterGains, setup.prefilterGains);
    changeCount.Count();
    // Without memory for its own copy, the analysis goes on as it was until the next change.
    MGuard("MSpectralAnalyzer::Swap", [&] { Apply(); });
}

void MSpectralAnalyzer::SetSampleRate(double newSampleRate)
{
    if (!(newSampleRate > 0))
        return;
    const MLocker held(lock);
    // Below 100 Hz the display would have no frequency range, and no host runs above 100 MHz.
    sampleRate = std::clamp(newSampleRate, 100.0, 1e8);
    Apply();
}

void MSpectralAnalyzer::SetDisplay(Display newDisplay)
{
    const MLocker held(lock);
    if (newDisplay == Display::None) {
        thread->Stop();
    } else if (display == Display::None) {
        thread->Prepare();
        thread->Start();
    }
    display = newDisplay;
    Apply();
}

void MSpectralAnalyzer::Apply()
{
    if (display != Display::None) {
        thread->SetSettings(settings, sampleRate);
        thread->Wake();
    }
    channelMode = settings.channelMode;
    source = ChooseSource(settings, display);
    isCapturing = display != Display::None && !settings.isFrozen;
}

void MSpectralAnalyzer::Reset()
{
    thread->ForEachSignal([](MAnalyzedSignal& signal) { signal.graphSet.Reset(); });
}

MComparisonSource& MSpectralAnalyzer::AddComparisonSource(std::optional<MProcessorKind> kind)
{
    const MLocker held(lock);
    // The analysis and the audio thread would meet a list that grows, and a queue without memory.
    if (display != Display::None)
        throw MException("Comparison sources can't be added while the analyzer is running.");
    MComparisonSource& added = thread->comparisonSources.emplace_back();
    added.kind = kind;
    return added;
}

void MSpectralAnalyzer::FeedChannels(const float* const* channels, int channelCount, int count, bool isMidSide)
{
    if (source == Source::None || channelCount < 1 || count < 1)
        return;
    const ChannelMode mode = channelMode;
    const bool isMixed = isMidSide && mode == ChannelMode::Mix;
    WriteChosen(thread->channels[0].queue, mode, channels, isMixed ? 1 : channelCount, count);
    if (mode == ChannelMode::LeftAndRight && channelCount > 1)
        thread->channels[1].queue.Write(channels[1], count);
}

void MSpectralAnalyzer::FeedCapture(
    const float* const* channels, int channelCount, int count, MComparisonSource& capture)
{
    if (isCapturing && channelCount > 0 && count > 0)
        WriteChosen(capture.queue, channelMode, channels, channelCount, count);
}

void MSpectralAnalyzer::FeedSilence(int count)
{
    if (source == Source::None)
        return;
    static constexpr float silence[pieceLength] = {};
    const float* const channels[] = { silence, silence };
    for (int left = std::min(count, MSampleQueue::capacity); left > 0; left -= pieceLength) {
        const int length = std::min(left, pieceLength);
        FeedChannels(channels, 2, length);
        for (MComparisonSource& capture : thread->comparisonSources)
            FeedCapture(channels, 1, length, capture);
    }
}

void MSpectralAnalyzer::CatchUp()
{
    thread->CatchUp();
}

MSpectrum MSpectralAnalyzer::GetSpectrum(MProcessorKind kind, int channel)
{
    const MLocker held(lock);
    return reader->Read(thread->channels.at(channel).graphSet, kind, settings.deharmonize);
}

MSpectrum MSpectralAnalyzer::GetSpectrum(MProcessorKind kind, const MComparisonSource& capture)
{
    const MLocker held(lock);
    return reader->Read(capture.graphSet, kind, settings.deharmonize);
}

double MSpectralAnalyzer::GetHighestFrequency() const
{
    const MLocker held(lock);
    return MAnalysisLayout(settings, sampleRate).GetHighestFrequency();
}

std::deque<MSpectrum> MSpectralAnalyzer::TakeSonogramRows()
{
    return thread->TakeSonogramRows();
}

void MSpectralAnalyzer::ApplyPrefilter(MSpectrum& spectrum) const
{
    const MLocker held(lock);
    VectorMultiply(spectrum.data(), spectrum.data(), prefilterGains.data(), displayPointCount);
}

void MSpectralAnalyzer::CopySpectrumToClipboard(MClipboard& clipboard, std::optional<MProcessorKind> kind)
{
    const auto graphs = GetSettings().graphs;
    for (int i = 0; i < processorKindCount; ++i) {
        const auto candidate = static_cast<MProcessorKind>(i);
        if (graphs[i].isEnabled && kind.value_or(candidate) == candidate) {
            MSpectrum spectrum = GetSpectrum(candidate);
            MXMLElement element("MAnalyzerSpectrum");
            StoreComparisonData(MXMLDocument::Save(element), spectrum);
            clipboard.SetDocument(clipboardFormat, element);
            return;
        }
    }
}

void MSpectralAnalyzer::PasteComparison(MClipboard& clipboard)
{
    MXMLElement element = clipboard.GetDocument(clipboardFormat);
    MSpectrum spectrum;
    StoreComparisonData(MXMLDocument::Load(element), spectrum);
    const MLocker held(lock);
    settings.comparison = spectrum;
    settings.comparisonGraph.isEnabled = true;
    changeCount.Count();
}
