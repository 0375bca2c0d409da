#include "engine/BandSettings.h"

#include "core/text/MFormat.h"
#include "values/descriptions/TextCallbacks.h"

namespace BandSettings {
namespace {

using Harmonics = BandPoint::Harmonics;
using Dynamics = BandPoint::Dynamics;
using DetectorFilters = BandPoint::DetectorFilters;
using GainShape = BandPoint::GainShape;
using Written = MSetting::Written;

constexpr MRange frequencies = { BandPoint::lowestFrequency, BandPoint::highestFrequency };
constexpr MRange gains = { -BandPoint::maximalGain, BandPoint::maximalGain };
constexpr const char* decibels = "{+0.2} dB";

// The type's name without the slope, which the order's own control shows. Hosts are given both in one text.
MString GetTypeName(double type)
{
    return GetFilterTypeName(static_cast<ValtrixProcessorFilters::FilterType>(type));
}

std::optional<double> ParseTypeName(const MString& text)
{
    for (int type = 0; type < ValtrixProcessorFilters::filterTypeCount; ++type)
        if (text.EqualsNoCase(GetTypeName(type)))
            return type;
    return std::nullopt;
}

constexpr int slopePerOrder = 12;

MString GetSlopeText(double order)
{
    return Format("{0} dB/oct", slopePerOrder * (static_cast<int>(order) + 1));
}

std::optional<double> ParseSlope(const MString& text)
{
    const std::optional<double> slope = ParseNumber(text);
    return slope ? std::optional(*slope / slopePerOrder - 1) : std::nullopt;
}

constexpr MTextCallback typeText(GetTypeName, ParseTypeName);
constexpr MTextCallback orderText(GetSlopeText, ParseSlope);

const MValueTextHandler& GetWidthText(const BandPoint& band)
{
    return GetTraits(GetTraits(band.type).kind).hasWidthInPercent ? PercentTextCallback : QTextCallback;
}

MString FormatBandWidth(const BandPoint& band, double value)
{
    return GetWidthText(band).GetText(value);
}

std::optional<double> ParseBandWidth(const BandPoint& band, const MString& typed)
{
    return GetWidthText(band).Parse(typed);
}

double GetChannels(const BandPoint& band)
{
    return !band.isLeft ? 2 : band.isRight ? 1 : 0;
}

void SetChannels(BandPoint& band, double choice)
{
    band.isLeft = choice < 2;
    band.isRight = choice >= 1;
}

constexpr const char* leftRightItems[] = { "Left", "Left + Right", "Right" };
constexpr const char* midSideItems[] = { "Mid", "Mid + Side", "Side" };

template <const auto& items>
constexpr BandSetting DescribeChannels()
{
    return { GetChannels, SetChannels,
        { .label = "Channels",
            .kind = MSetting::Kind::Enumeration,
            .defaultValue = 1,
            .items = []() -> const MEnumNames& {
                static constexpr MEnumNames names{ items };
                return names;
            } } };
}

template <std::size_t harmonic>
constexpr BandSetting DescribeHarmonicSwitch()
{
    constexpr const char* help
        = "<name>Harmonics checkboxes</name> are useful to manually turn on/off particular harmonics.";
    return { [](const BandPoint& band) -> double { return band.harmonics.areOn[harmonic]; },
        [](BandPoint& band, double isOn) { band.harmonics.areOn[harmonic] = isOn != 0; },
        { .kind = MSetting::Kind::Switch, .defaultValue = true, .help = harmonic == 0 ? help : "" } };
}

template <std::size_t... harmonics>
constexpr auto DescribeHarmonicSwitches(std::index_sequence<harmonics...>)
{
    return std::array{ DescribeHarmonicSwitch<harmonics>()... };
}

} // namespace

// --- General

constinit const BandSetting enabled(MField<&BandPoint::isEnabled>(),
    { .storedName = "enabled", .label = "Enable", .hostName = "Enable", .defaultValue = true });

constinit const BandSetting frequency(MField<&BandPoint::frequency>(),
    { .storedName = "x",
        .label = "Frequency",
        .hostName = "Frequency",
        .range = frequencies,
        .defaultValue = 3,
        .text = &LogFrequencyTextCallback,
        .written = Written::Always,
        .help = "<name>Frequency</name> defines band central frequency, which has a different meaning depending on the "
                "filter type." });

constinit const BandSetting gain(MField<&BandPoint::gain>(),
    { .storedName = "y",
        .label = "Gain",
        .hostName = "Gain",
        .range = gains,
        .format = decibels,
        .written = Written::Always,
        .help = "<name>Gain</name> defines how the particular frequencies are amplified or attenuated. This parameter "
                "is used only by peak, shelf and slope filters." });

constinit const BandSetting width = BandSetting(MField<&BandPoint::width>(),
    { .storedName = "q",
        .label = "Q",
        .hostName = "Q",
        .defaultValue = BandPoint::defaultWidth,
        .text = &QTextCallback,
        .storedText = &ExactQTextCallback,
        .written = Written::Always,
        .missing = 1,
        .help = "<name>Q</name> defines bandwidth. Note that Q is an engineering term and the higher it is, the lower "
                "the bandwidth. Therefore our implementation is trying to be more user-friendly, and by increasing "
                "the value (thus to the right), the bandwidth is increased as well. The editor still displays the Q "
                "value correctly." })
                                        .WithText(FormatBandWidth, ParseBandWidth);

constinit const BandSetting type(MField<&BandPoint::type>(),
    { .storedName = "type", .label = "Type", .hostName = "Type", .text = &typeText, .written = Written::Always });

constinit const BandSetting order(MField<&BandPoint::order>(),
    { .storedName = "Order",
        .label = "Order",
        .range = { 0, BandPoint::maximalOrder },
        .defaultValue = 5,
        .text = &orderText });

constinit const BandSetting orderChoice([](const BandPoint& band) -> double { return band.order; },
    [](BandPoint& band, double value) { band.order = static_cast<int>(value); },
    { .label = "Order",
        .kind = MSetting::Kind::Integer,
        .range = { 0, 9 },
        .text = &orderText,
        .help = "<name>Order</name> sets how steep the filter is. With 12 dB/oct the plugin uses 2-pole filters, with "
                "24 dB/oct 4-pole filters etc." });

constinit const BandSetting left(
    MField<&BandPoint::isLeft>(), { .storedName = "L", .label = "Left", .defaultValue = true });

constinit const BandSetting right(
    MField<&BandPoint::isRight>(), { .storedName = "R", .label = "Right", .defaultValue = true });

constinit const BandSetting channels = DescribeChannels<leftRightItems>();
constinit const BandSetting midSideChannels = DescribeChannels<midSideItems>();

// --- Harmonics

constinit const std::array<BandSetting, Harmonics::limit> harmonicSwitches
    = DescribeHarmonicSwitches(std::make_index_sequence<Harmonics::limit>());

constinit const BandSetting harmonicsDepth(MField<&BandPoint::harmonics, &Harmonics::depth>(),
    { .storedName = "Harmonics.Depth",
        .label = "Depth",
        .hostName = "Harmonics",
        .range = { -1, 1 },
        .text = &PercentTextCallback,
        .help
        = "<name>Depth</name> defines gain of the created harmonics. With maximum depth, all harmonics will have the "
          "same gain as the original band. Only shelves and slopes, whose gains add up, stop at 24dB together. Lower "
          "value makes higher harmonics have lower gain. Negative depth may even make one have positive and the other "
          "negative gain and is particularly useful for creative effects." });

constinit const BandSetting harmonicsCount(MField<&BandPoint::harmonics, &Harmonics::maximalCount>(),
    { .storedName = "Harmonics.MaxCount",
        .label = "Maximal count",
        .range = { 1, Harmonics::limit },
        .defaultValue = Harmonics::limit,
        .help = "<name>Maximal count</name> defines maximum number of harmonics created." });

constinit const BandSetting harmonicsSemitones(MField<&BandPoint::harmonics, &Harmonics::semitones>(),
    { .storedName = "Harmonics.Semitones",
        .label = "Semitones",
        .hostName = "Harmonics semitones",
        .range = { 1, 48 },
        .defaultValue = 12,
        .format = "{0.02}",
        .help
        = "<name>Semitones</name> defines frequency of the harmonics. For example if the band is at 100Hz and number "
          "of semitones is 12 (default), then the first harmonic will be at 200Hz (12 semitones higher), second at "
          "400Hz etc., thus logarithmically spaced harmonics. When linearly spaced harmonics are enabled, this merely "
          "changes the ratio between them. In this mode, 100Hz is followed by 200Hz, 300Hz, 400Hz, 500Hz etc." });

constinit const BandSetting harmonicsLinear(MField<&BandPoint::harmonics, &Harmonics::isLinear>(),
    { .storedName = "Harmonics.Linear",
        .label = "Linear",
        .help = "<name>Linear button</name> enables the linear harmonics spacing. When the band frequency is say "
                "100Hz, then in the default logarithmic mode the harmonics are 200Hz, 400Hz, 800Hz etc. This is "
                "suitable, because the filters themselves are logarithmic, however harmonics generated by physical "
                "instruments are not spaced this way, but rather 200Hz, 300Hz, 400Hz, 500Hz etc. In linear mode the "
                "harmonics work this way, but note that then there is only a limited set of harmonics and Q is "
                "modified to approximate a reasonable behaviour, which is not always possible." });

// --- Dynamics

constinit const BandSetting dynamicsEnabled(MField<&BandPoint::dynamics, &Dynamics::isEnabled>(),
    { .storedName = "Dynamics.Enabled",
        .label = "Enable",
        .defaultValue = true,
        .help = "<name><img icon=enable> button</name> enables the dynamic processing. You can use it to switch "
                "between enabled and disabled dynamic processing to check the differences." });

constinit const BandSetting dynamicsDepth(MField<&BandPoint::dynamics, &Dynamics::depth>(),
    { .storedName = "Dynamics.Depth",
        .label = "Dynamics",
        .hostName = "Dynamics",
        .range = gains,
        .format = decibels,
        .help = "<name>Dynamics</name> defines the maximum gain of the filter caused by the input signal. For "
                "example, if you set -24dB and the input signal contained in the band will be very strong, the band "
                "will be set to additional -24dB. This would work similarly to a compressor in that band." });

constinit const BandSetting attack(MField<&BandPoint::dynamics, &Dynamics::attack>(),
    { .storedName = "Dynamics.Attack",
        .label = "Attack",
        .hostName = "Attack",
        .range = { 0, 1, MScale::FourthPower },
        .text = &TimeOrAutoTextHandler,
        .help = "<name>Attack</name> controls how quickly the band reacts when its sound gets louder. "
                "<value>Auto</value> follows from the band's frequency. A long attack also weakens the effect on short "
                "sounds, and starts it later when there is a threshold." });

constinit const BandSetting release(MField<&BandPoint::dynamics, &Dynamics::release>(),
    { .storedName = "Dynamics.Release",
        .label = "Release",
        .hostName = "Release",
        .range = { 0, 10, MScale::FourthPower },
        .text = &TimeOrAutoTextHandler,
        .help = "<name>Release</name> controls how quickly the band returns when its sound gets quieter. "
                "<value>Auto</value> follows from the attack and adapts to the sound. When the sound falls silent, the "
                "band returns faster." });

constinit const BandSetting threshold(MField<&BandPoint::dynamics, &Dynamics::threshold>(),
    { .storedName = "Dynamics.Threshold",
        .label = "Threshold",
        .hostName = "Threshold",
        .text = &SqrtAmplitudeDecibelTextCallback,
        .help = "<name>Threshold</name> controls minimum level at which the dynamic gain actually starts working." });

constinit const BandSetting levelGain(MField<&BandPoint::dynamics, &Dynamics::levelGain>(),
    { .storedName = "Dynamics.LevelGain",
        .label = "Level gain",
        .range = gains,
        .format = decibels,
        .help = "<name>Level gain</name> controls gain applied on the detector, which can be used for example when "
                "the input level is too low, so that dynamic processing becomes negligible." });

constinit const BandSetting linkChannels(MField<&BandPoint::dynamics, &Dynamics::linkChannels>(),
    { .storedName = "Dynamics.LinkChannels",
        .label = "Link channels",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Link channels</name> controls how much the signal level for each channel is controlled by the "
                "other channels. With 0% the link is disabled and the channel is not affected by other channels at "
                "all. This is suitable for example to balance stereo channels, and the processor treats each channel "
                "differently. With 100% the link is enabled and all channels are controlled by levels of all channels "
                "equally, therefore the processor will apply the same amount of gain to all channels. This is suitable "
                "in most cases as it preserves levels between channels." });

constinit const BandSetting mode(MField<&BandPoint::dynamics, &Dynamics::mode>(),
    { .storedName = "Dynamics.Mode",
        .label = "Mode",
        .written = Written::Always,
        .missing = static_cast<int>(MDynamicBandEqMode::FilteredCompensated),
        .help = "<name>Mode</name> controls the way the band reacts on input signal. It has no meaning if the dynamic "
                "gain is 0dB.<p><value>Filtered compensated</value> mode is default and it means that the source for "
                "measuring input level is filtered signal with additional compensation. For example, when using a "
                "low-shelf filter, the signal is low-passed with a filter with the same settings as the low-shelf, "
                "therefore the low-shelf filter is affected by the signal the low-shelf is actually amplifying or "
                "attenuating. Since low-passed signal with cut-off at 100Hz has usually much lower level than the one "
                "filtered with cut-off at 10kHz, additional compensation is performed to diminish these differences. "
                "<p><value>Filtered</value> mode is similar, but the compensation is not performed. This may be "
                "advantageous for audio materials not containing the full spectrum, e.g. bass line, where the "
                "compensation may make things complicated.<p><value>Entire spectrum</value> mode is the simplest - it "
                "simply takes the input signal without any further processing. This may be useful for example to "
                "attenuate selected frequencies when the input level gets too high." });

constinit const BandSetting shape(MField<&BandPoint::dynamics, &Dynamics::shape>(),
    { .storedName = "Dynamics.Shape",
        .label = "Shape",
        .defaultValue = static_cast<int>(MDynamicBandEqShape::Squared),
        .written = Written::Always,
        .missing = static_cast<int>(MDynamicBandEqShape::Linear),
        .help
        = "<name>Shape</name> affects the processing shape. The plug-in features special non-linear transfer shapes "
          "which affect the way the level is interpreted. <value>Logarithmic</value> mode is the most physical one, "
          "increase from -90dB to -80dB and from say -10dB to 0dB produces the same difference in the output dynamic "
          "gain. However, by its nature it tends to generate high gains, and you usually have to set a threshold. "
          "<value>Linear</value> mode on the other hand tends to stay near minimum gains and is the mildest: it acts "
          "mainly on the loudest sounds. <value>Squared</value> mode is a compromise between these two. Comparing the "
          "three modes, Linear mode requires the least amount of CPU power, and Logarithmic the most." });

constinit const BandSetting sideChain(MField<&BandPoint::dynamics, &Dynamics::usesSideChain>(),
    { .storedName = "Dynamics.SideChain",
        .label = "Side-chain",
        .help = "<name>Side-chain</name> switch makes the band measure input from the side-chain instead of the input "
                "it is processing. This can be used for various techniques, such as avoiding conflicts between bass "
                "and bass drum." });

// --- The detector's filters

constinit const BandSetting detectorFiltersEnabled(
    MField<&BandPoint::dynamics, &Dynamics::filters, &DetectorFilters::isEnabled>(),
    { .storedName = "Dynamics.BandPassEnabled",
        .label = "Enable",
        .help = "<name><img icon=enable> button</name> enables the band-pass module. It is off by default to save CPU "
                "resources." });

constinit const BandSetting detectorHighPass(
    MField<&BandPoint::dynamics, &Dynamics::filters, &DetectorFilters::highPass>(),
    { .storedName = "Dynamics.HighPass",
        .label = "High-pass",
        .range = frequencies,
        .defaultValue = frequencies.minimum,
        .text = &LogFrequencyTextCallback });

constinit const BandSetting detectorHighPassWidth(
    MField<&BandPoint::dynamics, &Dynamics::filters, &DetectorFilters::highPassWidth>(),
    { .storedName = "Dynamics.HighPassQ",
        .label = "High-pass Q",
        .defaultValue = BandPoint::defaultWidth,
        .text = &QTextCallback });

constinit const BandSetting detectorLowPass(
    MField<&BandPoint::dynamics, &Dynamics::filters, &DetectorFilters::lowPass>(),
    { .storedName = "Dynamics.LowPass",
        .label = "Low-pass",
        .range = frequencies,
        .defaultValue = frequencies.maximum,
        .text = &LogFrequencyTextCallback });

constinit const BandSetting detectorLowPassWidth(
    MField<&BandPoint::dynamics, &Dynamics::filters, &DetectorFilters::lowPassWidth>(),
    { .storedName = "Dynamics.LowPassQ",
        .label = "Low-pass Q",
        .defaultValue = BandPoint::defaultWidth,
        .text = &QTextCallback });

// --- The gain shape

constinit const BandSetting gainShapeEnabled(
    MField<&BandPoint::dynamics, &Dynamics::gainShape, &GainShape::isEnabled>(),
    { .storedName = "Dynamics.GainShapeEnabled",
        .label = "Enable",
        .help = "<name><img icon=enable> button</name> enables the level transformation module. It is off by default "
                "to save CPU resources." });

constinit const BandSetting gainShapeShift(MField<&BandPoint::dynamics, &Dynamics::gainShape, &GainShape::shift>(),
    { .storedName = "Dynamics.GainShapeShift",
        .label = "Shift",
        .range = { -1, 1 },
        .text = &PercentTextCallback,
        .help = "<name>Shift</name> lets you virtually shift the whole graph vertically. This basically shifts the "
                "dynamic gain." });

constinit const BandSetting gainShapeScale(MField<&BandPoint::dynamics, &Dynamics::gainShape, &GainShape::scale>(),
    { .storedName = "Dynamics.GainShapeScale",
        .label = "Scale",
        .range = { 0, 4 },
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Scale</name> lets you virtually scale the whole graph vertically. This basically scales the "
                "dynamic gain." });

} // namespace BandSettings
