#pragma once

#include "core/MChangeCount.h"
#include "core/threads/MLock.h"
#include "dsp/analyzer/MAnalyzerSettings.h"
#include "values/MLive.h"

#include <atomic>
#include <deque>
#include <memory>
#include <optional>

class MAnalysisThread;
class MClipboard;
class MSpectrumReader;
struct MComparisonSource;

// The spectrum analyzer. The audio thread only leaves its sound in a queue; a thread of the analyzer's own does the
// work, and only while there is a display for it. Any other thread may call the rest.
class MSpectralAnalyzer {
public:
    enum class Display { None, Hidden, Shown };
    enum class Source { None, Input, SideChain, Output };

    MSpectralAnalyzer();
    ~MSpectralAnalyzer();

    MAnalyzerSettings GetSettings() const;
    MLive<MAnalyzerSettings> GetLiveSettings(); // for windows
    // Applies new settings. It is cheap enough for every step of a control: only what has changed is rebuilt, and not
    // on this thread.
    void Reinitialize(const MAnalyzerSettings& newSettings);
    // Reinitialize in two steps: making a Setup may fail, Swap can't.
    struct Setup {
        explicit Setup(const MAnalyzerSettings& wanted);

        MAnalyzerSettings settings;
        MSpectrum prefilterGains;
    };
    void Swap(Setup& setup) noexcept;
    void SetSampleRate(double newSampleRate);
    void SetDisplay(Display newDisplay);
    // Averages and maxima start again.
    void Reset();
    // Adds a signal to compare with, which lasts as long as the analyzer. Call it before sound is fed; it raises
    // while there is a display.
    MComparisonSource& AddComparisonSource(std::optional<MProcessorKind> kind = {});

    // For one audio thread at a time: these neither wait nor allocate. Sound that nobody wants is dropped.
    Source GetSource() const { return source; }
    // With `isMidSide`, the first channel is already the mix.
    void FeedChannels(const float* const* channels, int channelCount, int count, bool isMidSide = false);
    // Feeds a comparison source with the channel or mix that the settings choose; for "Left and right" with the left
    // channel.
    void FeedCapture(const float* const* channels, int channelCount, int count, MComparisonSource& capture);
    void FeedSilence(int count); // to the comparison sources too
    // Returns once everything fed so far is analyzed, for callers that don't run in real time.
    void CatchUp();

    // The current spectrum; zeros if that kind isn't analyzed. Channel 1 is the right one of "Left and right".
    MSpectrum GetSpectrum(MProcessorKind kind, int channel = 0);
    MSpectrum GetSpectrum(MProcessorKind kind, const MComparisonSource& capture);
    // The upper end of the spectra: 20 kHz, or half the sample rate if that is lower.
    double GetHighestFrequency() const;
    // The averaged spectrum after each frame since the last call, oldest first; the latest 1024 at most.
    std::deque<MSpectrum> TakeSonogramRows();
    // Multiplies by the prefilter's gains. Displays call it for every spectrum that they draw.
    void ApplyPrefilter(MSpectrum& spectrum) const;

    // Copies the curve of that kind, or else the first enabled one. If it is off, the clipboard stays unchanged.
    void CopySpectrumToClipboard(MClipboard& clipboard, std::optional<MProcessorKind> kind = {});
    // Shows the clipboard's spectrum for comparison. Raises, and changes nothing, when it has none.
    void PasteComparison(MClipboard& clipboard);

private:
    void Apply();

    mutable MLock lock; // guards all but the atomic values
    MAnalyzerSettings settings;
    MChangeCount changeCount; // of the settings
    double sampleRate = 44100;
    Display display = Display::None;
    MSpectrum prefilterGains;
    const std::unique_ptr<MSpectrumReader> reader;
    const std::unique_ptr<MAnalysisThread> thread;

    std::atomic<Source> source = Source::None;
    std::atomic<bool> isCapturing = false;
    std::atomic<MSpectralAnalyzerChannelMode> channelMode = MSpectralAnalyzerChannelMode::Mix;
};
