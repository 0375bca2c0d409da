#include "adapter/control/MController.h"

#include "io/xml/MXMLDocument.h"

using Setting = MController::Setting;
template <auto member>
using Mapping = MField<&MController::mapping, member>;

constinit const Setting MController::enabledSetting(
    MField<&MController::isEnabled>(), { .storedName = "Enabled", .hostName = "Enabled" });

constinit const Setting MController::valueSetting(
    Mapping<&MValueMapping::value>(), { .storedName = "Value", .hostName = "Value", .text = &PercentTextCallback });

constinit const Setting MController::maxValueSetting(Mapping<&MValueMapping::maxValue>(),
    { .storedName = "MaxValue",
        .hostName = "MaxValue",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .missing = 0 });

constinit const Setting MController::rangeSetting(Mapping<&MValueMapping::range>(),
    { .storedName = "Range", .hostName = "Range", .defaultValue = 1, .text = &PercentTextCallback });

constinit const Setting MController::rangeModeSetting(Mapping<&MValueMapping::mode>(),
    { .storedName = "FullRange",
        .defaultValue = static_cast<int>(MRangeMode::Interval),
        .storedText = &RangeModeNumberCallback,
        .written = MSetting::Written::Always,
        .missing = static_cast<int>(MRangeMode::UpOnly) });

constinit const Setting MController::invertSetting(
    Mapping<&MValueMapping::isInverted>(), { .storedName = "Invert", .hostName = "Invert" });

constinit const Setting MController::channelSetting(
    MField<&MController::channel>(), { .storedName = "Channel", .range = { 0, 16 } });

constinit const Setting MController::sourceSetting(
    MField<&MController::source>(), { .storedName = "Controller", .range = { 0, VelocityOn }, .defaultValue = 1 });

static constexpr const Setting* settings[] = { &MController::enabledSetting, &MController::valueSetting,
    &MController::maxValueSetting, &MController::rangeSetting, &MController::rangeModeSetting,
    &MController::invertSetting, &MController::channelSetting, &MController::sourceSetting };

MController::MController()
{
    ResetSettings(settings, *this);
}

void MController::Store(const MXMLDocument& document)
{
    StoreSettings(document, settings, *this);
    document.Store("ParameterName", target.id);
}
