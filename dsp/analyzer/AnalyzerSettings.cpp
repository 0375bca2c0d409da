#include "dsp/analyzer/AnalyzerSettings.h"

#include "core/text/MFormat.h"
#include "values/descriptions/TextCallbacks.h"

#include <cmath>

namespace AnalyzerSettings {
namespace {

using Written = MSetting::Written;

constexpr auto mix = static_cast<double>(MSpectralAnalyzerChannelMode::Mix);
constexpr auto hann = static_cast<double>(MSignalWindowType::Hann);
constexpr const char* decibels = "{+0.2} dB";

std::optional<double> GetPower(std::optional<double> number)
{
    return number > 0 ? std::optional(std::log2(*number)) : std::nullopt;
}

std::optional<double> ParseSize(const MString& text)
{
    return GetPower(ParseLargeNumber(text, 1000)); // "4,096" isn't 4
}

std::optional<double> ParseFactor(const MString& text)
{
    return GetPower(ParseNumber(text));
}

constexpr MTextCallback sizeText([](double power) { return Format("{0}", 1 << static_cast<int>(power)); }, ParseSize);
constexpr MTextCallback factorText([](double power) { return sizeText.GetText(power) + "x"; }, ParseFactor);
constexpr MTextCallback itemNumberText([](double item) { return Format("{0}", static_cast<int>(item)); }, ParseNumber);

} // namespace

// --- Which signal is analyzed

constinit const AnalyzerSetting enabled(MField<&MAnalyzerSettings::isEnabled>(),
    { .storedName = "Enabled",
        .label = "Enable",
        .written = Written::Always,
        .help = "<name>Enable button</name> enables the analyzer." });

constinit const AnalyzerSetting enabledWhenHidden(MField<&MAnalyzerSettings::isEnabledWhenHidden>(),
    { .storedName = "EnableWhenHidden",
        .label = "Enable when hidden",
        .defaultValue = true,
        .written = Written::Always,
        .help = "<name>Enable when hidden</name> keeps the analyzer running while the editor is closed. Otherwise it "
                "stops meanwhile." });

constinit const AnalyzerSetting freeze(MField<&MAnalyzerSettings::isFrozen>(),
    { .storedName = "Freeze", .label = "Freeze", .help = "<name>Freeze button</name> stops processing temporarily." });

constinit const AnalyzerSetting pre(MField<&MAnalyzerSettings::isPre>(),
    { .storedName = "Pre",
        .label = "Pre",
        .written = Written::Always,
        .help = "<name>Pre button</name> makes the analyzer & sonogram show the input instead of the output or the "
                "side chain." });

constinit const AnalyzerSetting sideChain(MField<&MAnalyzerSettings::usesSideChain>(),
    { .storedName = "UseSideChain",
        .label = "Side-chain",
        .written = Written::Always,
        .help
        = "<name>Side-chain button</name> makes the analyzer & sonogram show the side chain instead of the output." });

constinit const AnalyzerSetting channelMode(MField<&MAnalyzerSettings::channelMode>(),
    { .storedName = "AnalyzerChannelMode",
        .label = "Channel mode",
        .defaultValue = mix,
        .written = Written::Always,
        .missing = mix,
        .help = "<name>Channel mode</name> defines which channels should be analyzed. By default all channels are "
                "merged into a mono sum, which is then analyzed. However you may want to analyze separate channels "
                "or display left and right channel at once." });

// --- How it is analyzed

constinit const AnalyzerSetting fftSize(MField<&MAnalyzerSettings::fftSizePower>(),
    { .storedName = "FFTSizePow",
        .label = "FFT size",
        .range = { 10, 18 },
        .defaultValue = 12,
        .text = &sizeText,
        .help = "<name>FFT size</name> defines FFT processing block size. It basically controls the resolution. "
                "However for higher resolution in bass content it is recommended to use super-resolution mode "
                "instead as it keeps the quick response in higher frequencies." });

constinit const AnalyzerSetting overlap(MField<&MAnalyzerSettings::overlapPower>(),
    { .storedName = "OverlapPow",
        .label = "Overlap",
        .range = { 0, 12 },
        .defaultValue = 2,
        .text = &factorText,
        .help
        = "<name>Overlap</name> makes the analyzer perform multiple FFT processing on the same data which results in "
          "better precision at the cost of higher CPU impact. With a higher overlap the response also speeds up." });

constinit const AnalyzerSetting superResolution(MField<&MAnalyzerSettings::isSuperResolution>(),
    { .storedName = "SuperResolution",
        .label = "Super-resolution mode",
        .help = "<name>Super-resolution mode</name> activates a special processing algorithm, which provides high "
                "resolution even in low frequency spectrum. Using standard FFT algorithms you can increase FFT size "
                "to get better bass resolution, but this also slows down the response. Super-resolution mode "
                "performs complicated processing, which keeps quick response in high frequencies as they are "
                "naturally quicker, but also highly enhances bass spectrum resolution. It requires additional CPU "
                "power." });

constinit const AnalyzerSetting windowType(MField<&MAnalyzerSettings::windowType>(),
    { .storedName = "WindowType",
        .label = "Window type",
        .defaultValue = hann,
        .written = Written::Always,
        .missing = hann,
        .help = "<name>Window type</name> defines type of the window used to preprocess source samples. This has "
                "several consequences in the frequency response, but it is a little scientific parameter. If you do "
                "not have specific requirements you can just leave this default." });

constinit const AnalyzerSetting timeResolution(MField<&MAnalyzerSettings::timeResolution>(),
    { .storedName = "TimeResolution",
        .label = "Time resolution",
        .text = &PercentTextCallback,
        .help = "<name>Time resolution</name> improves time resolution, but lowers spectral resolution. This is "
                "typically useful for more scientific analyses, where the signal is moving quickly and you need to "
                "follow its movements quickly. This is often advantageous for sonograms with very high FFT sizes." });

constinit const AnalyzerSetting peakDetection(MField<&MAnalyzerSettings::peakDetection>(),
    { .storedName = "PeakDetection",
        .label = "Peak detection",
        .text = &PercentTextCallback,
        .help = "<name>Peak detection</name> tries to remove skirts of separate sinusoids letting you view the "
                "frequencies contained in your audio material. This may be handy when performing more scientific "
                "analyses." });

constinit const AnalyzerSetting peakThreshold(MField<&MAnalyzerSettings::peakThreshold>(),
    { .storedName = "PeakDetectionThreshold",
        .label = "Peak threshold",
        .range = { -100, 0 },
        .defaultValue = -40,
        .format = decibels,
        .help = "<name>Peak threshold</name> defines the level of a peak below the maximum used for peak detection. "
                "You can use this to control which peaks get through and get rid of small insignificant ones." });

constinit const AnalyzerSetting averageLength(MField<&MAnalyzerSettings::averageLength>(),
    { .storedName = "AverageLength",
        .label = "Averaging",
        .defaultValue = 0.1,
        .text = &MillisecondsTextCallback,
        .help = "<name>Averaging</name> makes the analyzer show mean values over a period of time, so that the graph "
                "jumps less and is easier to read, but follows the sound more slowly." });

constinit const AnalyzerSetting deharmonize(MField<&MAnalyzerSettings::deharmonize>(),
    { .storedName = "Deharmonize",
        .label = "Deharmonize",
        .text = &PercentTextCallback,
        .help = "<name>Deharmonize</name> tries to remove harmonics in the content and leave only fundamentals. "
                "This may help you find the dominant frequencies in the signal." });

constinit const AnalyzerSetting prefilterDepth(MField<&MAnalyzerSettings::prefilterDepth>(),
    { .storedName = "Depth",
        .label = "Depth",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Depth</name> controls the amount of prefiltering. With 100% each frequency falls by as much as "
                "the curve is above 0dB there, and rises by as much as it is below. 0% switches prefiltering off." });

// --- How it is shown

constinit const AnalyzerSetting viewType(MField<&MAnalyzerSettings::viewType>(),
    { .storedName = "ViewType",
        .label = "View type",
        .storedText = &itemNumberText,
        .help = "<name>View type</name> controls the way the spectrum is displayed. By default a smooth curve is "
                "presented. This view provides the best resolution and detail, but other modes (1/3 octave, 1 "
                "octave) may be easier to read." });

constinit const AnalyzerSetting slope(MField<&MAnalyzerSettings::slope>(),
    { .storedName = "Slope",
        .label = "Slope",
        .range = { -9, 9 },
        .defaultValue = 3,
        .format = decibels,
        .help = "<name>Slope</name> makes the analyzer increase magnitude of higher frequencies, since they are "
                "typically lower in energy. 3dB per octave is a typical value, which makes pink noise horizontal as "
                "pink noise contains equal energy in each octave. Therefore if you set slope to 3dB, the response "
                "would be the same for the FFT and 1/3 octave graphs." });

constinit const AnalyzerSetting gain(MField<&MAnalyzerSettings::gain>(),
    { .storedName = "Gain",
        .label = "Gain",
        .range = { -48, 48 },
        .format = decibels,
        .help = "<name>Gain</name> makes all frequencies change magnitude by specified amount. This has no meaning "
                "when normalization is enabled." });

constinit const AnalyzerSetting resolution(MField<&MAnalyzerSettings::resolution>(),
    { .storedName = "ResolutiondB",
        .label = "Resolution",
        .range = { -180, -30 },
        .defaultValue = -60,
        .format = decibels,
        .help = "<name>Resolution</name> defines vertical range on the display. Human auditory system has a "
                "resolution of about 90dB and the relevant range is usually less than 60dB. However you may want to "
                "use a higher resolution to check for technical problems - aliasing, distortion etc." });

constinit const AnalyzerSetting normalize(MField<&MAnalyzerSettings::isNormalized>(),
    { .storedName = "Normalize",
        .label = "Normalize",
        .defaultValue = true,
        .help = "<name>Normalize button</name> makes the loudest frequency reach 0dB." });

constinit const AnalyzerSetting decay(MField<&MAnalyzerSettings::decay>(),
    { .storedName = "Decay",
        .label = "Decay",
        .text = &PercentTextCallback,
        .help = "<name>Decay</name> controls the speed the magnitudes return to the minimum value, the silence. It is "
                "an alternative to averaging, which affects both the speed the frequencies gain and lose their "
                "magnitudes. With 0% the magnitude goes to minimum immediately. With 100% it stays the same forever, "
                "so it basically shows the maximum." });

constinit const AnalyzerSetting smoothness(MField<&MAnalyzerSettings::smoothness>(),
    { .storedName = "Smoothness",
        .label = "Smoothness",
        .range = { 0, 0.2 },
        .defaultValue = 0.01,
        .text = &PercentTextCallback,
        .help = "<name>Smoothness</name> makes the analyzer smooth out the curve, so it has fewer bumps. It "
                "approximates energy in each frequency and resulting graph should be easier to understand." });

constinit const AnalyzerSetting maximizedSmoothing(MField<&MAnalyzerSettings::isSmoothingMaximized>(),
    { .storedName = "MaximizedSmoothing",
        .label = "Analytical smoothing",
        .help = "<name>Analytical smoothing mode</name> activates a more complicated smoothing algorithm, which "
                "provides more accurate results, however it may require much more CPU power. Unlike normal "
                "smoothing this method doesn't change proportions of frequencies with higher magnitudes. It is "
                "useful mostly for technical analysis and for most musical signals it is often better to use the "
                "default smoothing method." });

constinit const AnalyzerSetting alpha(MField<&MAnalyzerSettings::alpha>(),
    { .storedName = "Alpha",
        .label = "Opacity",
        .defaultValue = 0.5,
        .text = &PercentTextCallback,
        .missing = 1,
        .help = "<name>Opacity</name> controls opacity of all analyzer graphs." });

constinit const AnalyzerSetting comparisonEnabled(
    MField<&MAnalyzerSettings::comparisonGraph, &MAnalyzerGraphSettings::isEnabled>(),
    { .storedName = "ComparisonEnable", .label = "Enable" });

constinit const AnalyzerSetting sonogramEnabled(MField<&MAnalyzerSettings::isSonogramEnabled>(),
    { .storedName = "Enabled",
        .label = "Sonogram",
        .written = Written::Always,
        .help = "<name>Sonogram button</name> enables or disables the sonogram." });

constinit const AnalyzerSetting sonogramAlpha(MField<&MAnalyzerSettings::sonogramAlpha>(),
    { .storedName = "Alpha",
        .label = "Opacity",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .missing = 0.5,
        .help = "<name>Opacity</name> controls opacity of the sonogram." });

} // namespace AnalyzerSettings
