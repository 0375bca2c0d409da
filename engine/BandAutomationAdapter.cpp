#include "engine/BandAutomationAdapter.h"

#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "core/threads/MLocker.h"
#include "engine/BandWidth.h"
#include "values/MScale.h"
#include "values/TextCallbacks.h"

using ValtrixProcessorFilters::FilterType;
using ValtrixProcessorFilters::filterTypeCount;

// One setting of a band as hosts see it.
struct BandAutomationAdapter::Field {
    const char* name;
    bool isInterpolated;
    double minimum;
    double maximum;
    MScale scale;
    const MValueTextHandler* text; // none for the type, which is described together with the band's slope
    double (*get)(const BandPoint& band);
    void (*set)(BandPoint& band, double value);

    double ValueAt(double position) const { return minimum + (maximum - minimum) * Bend(position, scale); }
    double PositionOf(double value) const
    {
        return Unbend(std::clamp((value - minimum) / (maximum - minimum), 0.0, 1.0), scale);
    }
};

namespace {

struct NumberText final : MValueTextHandler {
    explicit NumberText(const char* format)
        : format(format)
    {
    }
    MString GetText(double value) const override { return Format(format, value); }
    std::optional<double> Parse(const MString& text) const override { return ParseNumber(text); }

    const char* format;
};

// All decimals, because hosts let users edit this text.
struct WidthText final : MValueTextHandler {
    MString GetText(double width) const override { return MString::FromFloat64(GetQFromWidth(width), 6); }
    std::optional<double> Parse(const MString& text) const override
    {
        const std::optional<double> q = ParseNumber(text);
        return q ? std::optional(GetWidthFromQ(*q)) : std::nullopt;
    }
};

struct SwitchText final : MValueTextHandler {
    MString GetText(double value) const override { return value >= 0.5 ? "On" : "Off"; }
    std::optional<double> Parse(const MString& text) const override
    {
        if (text.EqualsNoCase("On"))
            return 1;
        if (text.EqualsNoCase("Off"))
            return 0;
        return ParseNumber(text);
    }
};

} // namespace

const BandAutomationAdapter::Field& BandAutomationAdapter::GetField(int index)
{
    constexpr MScale linear = MScale::Linear, fourthPower = MScale::FourthPower;
    constexpr double gain = BandPoint::maximalGain;
    static const SwitchText onOff;
    static const WidthText q;
    static const NumberText decibels("{+0.2} dB"), semitones("{0.02}");

    // `member` gives the number of a band that the field stands for.
    const auto number = [](const char* name, bool isInterpolated, double minimum, double maximum, MScale scale,
                            const MValueTextHandler& text, auto member) {
        using Member = decltype(member);
        return Field{ name, isInterpolated, minimum, maximum, scale, &text,
            [](const BandPoint& band) -> double { return Member{}(band); },
            [](BandPoint& band, double value) { Member{}(band) = value; } };
    };
    static const Field fields[parametersPerBand] = {
        { "Enable ", false, 0, 1, linear, &onOff, [](const BandPoint& band) -> double { return band.isEnabled; },
            [](BandPoint& band, double value) { band.isEnabled = value >= 0.5; } },
        number(
            "Frequency ", true, BandPoint::lowestFrequency, BandPoint::highestFrequency, linear,
            LogFrequencyTextCallback, [](auto& band) -> auto& { return band.frequency; }),
        number(
            "Gain ", true, -gain, gain, linear, decibels, [](auto& band) -> auto& { return band.gain; }),
        number(
            "Q ", true, 0, 1, linear, q, [](auto& band) -> auto& { return band.width; }),
        { "Type ", false, 0, filterTypeCount - 1, linear, nullptr,
            [](const BandPoint& band) { return static_cast<double>(band.type); },
            [](BandPoint& band, double value) { band.type = static_cast<FilterType>(RoundHalfUp(value)); } },
        number(
            "Harmonics ", true, -1, 1, linear, PercentTextCallback,
            [](auto& band) -> auto& { return band.harmonics.depth; }),
        number(
            "Harmonics semitones ", true, 1, 48, linear, semitones,
            [](auto& band) -> auto& { return band.harmonics.semitones; }),
        number(
            "Dynamics ", true, -gain, gain, linear, decibels, [](auto& band) -> auto& { return band.dynamics.depth; }),
        number(
            "Attack ", false, 0, 1, fourthPower, TimeOrAutoTextHandler,
            [](auto& band) -> auto& { return band.dynamics.attack; }),
        number(
            "Release ", false, 0, 10, fourthPower, TimeOrAutoTextHandler,
            [](auto& band) -> auto& { return band.dynamics.release; }),
        number(
            "Threshold ", false, 0, 1, linear, SqrtAmplitudeDecibelTextCallback,
            [](auto& band) -> auto& { return band.dynamics.threshold; }),
    };
    return fields[index % parametersPerBand];
}

BandAutomationAdapter::BandAutomationAdapter(MPlugin& effect, MEqualizerBase& model)
    : MAutomationAdapter(MEqualizerBase::bandCount * parametersPerBand)
    , effect(effect)
    , model(model)
{
    RememberValues();
}

double BandAutomationAdapter::GetValue(int index) const
{
    const MLocker held(effect.lock);
    const Field& field = GetField(index);
    return field.PositionOf(field.get(GetBand(index)));
}

double BandAutomationAdapter::GetDefaultValue(int index) const
{
    const Field& field = GetField(index);
    return field.PositionOf(field.get(MEqualizerBase().bands[index / parametersPerBand]));
}

void BandAutomationAdapter::StoreValue(int index, double value, bool silent)
{
    {
        const MLocker held(effect.lock);
        const Field& field = GetField(index);
        field.set(GetBand(index), field.ValueAt(value));
        knownValues[index] = GetValue(index);
    }
    effect.NeedUpdate();
    if (!silent && plugin)
        plugin->NeedUpdateEditor(*this);
}

MString BandAutomationAdapter::GetName(int index) const
{
    const MString band = MString::FromInt64(index / parametersPerBand + 1);
    return "Equalizer band " + band + " - " + GetField(index).name + band;
}

bool BandAutomationAdapter::IsInterpolated(int index) const
{
    return GetField(index).isInterpolated;
}

MString BandAutomationAdapter::GetValueText(int index) const
{
    return GetValueTextFrom01(index, GetValue(index));
}

MString BandAutomationAdapter::GetValueTextFrom01(int index, double position) const
{
    const Field& field = GetField(index);
    const double value = field.ValueAt(position);
    return field.text ? field.text->GetText(value) : GetTypeText(index, static_cast<int>(RoundHalfUp(value)));
}

MString BandAutomationAdapter::GetTypeText(int index, int type) const
{
    const MLocker held(effect.lock);
    return GetFilterTypeDescription(static_cast<FilterType>(type), GetBand(index).order + 1, " ");
}

double BandAutomationAdapter::ParseText(int index, const MString& text) const
{
    const Field& field = GetField(index);
    if (field.text) {
        const std::optional<double> value = field.text->Parse(text);
        return value ? field.PositionOf(*value) : GetValue(index);
    }
    for (int type = 0; type < filterTypeCount; ++type)
        if (text.EqualsNoCase(GetTypeText(index, type)))
            return field.PositionOf(type);
    return GetValue(index);
}

void BandAutomationAdapter::RememberValues()
{
    for (int index = 0; index < count; ++index)
        knownValues[index] = GetValue(index);
}

void BandAutomationAdapter::SendChanges()
{
    for (int index = 0; index < count; ++index)
        if (const double value = GetValue(index); value != knownValues[index]) {
            knownValues[index] = value;
            SendAutomationValue(index, value);
        }
}
