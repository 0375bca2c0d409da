#include "adapter/control/MController.h"

#include "adapter/control/MIDITexts.h"
#include "io/xml/MXMLDocument.h"

using Setting = MController::Setting;
template <auto member>
using Mapping = MField<&MController::mapping, member>;

constinit const Setting MController::enabledSetting(
    MField<&MController::isEnabled>(), { .storedName = "Enabled", .hostName = "Enabled" });

constinit const Setting MController::valueSetting(Mapping<&MValueMapping::value>(),
    { .storedName = "Value",
        .label = "Value",
        .hostName = "Value",
        .text = &PercentTextCallback,
        .help = "<name>Value</name> defines center value (or minimum in case <reference>interval mode</reference> is "
                "used)." });

constinit const Setting MController::maxValueSetting(Mapping<&MValueMapping::maxValue>(),
    { .storedName = "MaxValue",
        .label = "Max value",
        .hostName = "MaxValue",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .missing = 0,
        .help = "<name>Max value</name> defines maximum value in case <reference>interval mode</reference> is used." });

constinit const Setting MController::rangeSetting(Mapping<&MValueMapping::range>(),
    { .storedName = "Range",
        .label = "Depth",
        .hostName = "Range",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Depth</name> defines the value range, size of the interval from which the values are used." });

constinit const Setting MController::rangeModeSetting(Mapping<&MValueMapping::mode>(),
    { .storedName = "FullRange",
        .label = "Range mode",
        .defaultValue = static_cast<int>(MRangeMode::Interval),
        .storedText = &RangeModeNumberCallback,
        .written = MSetting::Written::Always,
        .missing = static_cast<int>(MRangeMode::UpOnly),
        .help = rangeModeHelp });

constinit const Setting MController::invertSetting(Mapping<&MValueMapping::isInverted>(),
    { .storedName = "Invert",
        .label = "Invert",
        .hostName = "Invert",
        .help = "<name>Invert</name> checkbox inverts the controller shape, so minimum becomes maximum etc." });

constinit const Setting MController::channelSetting(MField<&MController::channel>(),
    { .storedName = "Channel",
        .label = "Channel",
        .range = { 0, 16 },
        .text = &MIDIChannelTextCallback,
        .help = midiChannelHelp });

constinit const Setting MController::sourceSetting(MField<&MController::source>(),
    { .storedName = "Controller",
        .label = "Controller",
        .range = { 0, VelocityOn },
        .defaultValue = 1,
        .text = &MIDISourceTextCallback,
        .help = midiSourceHelp });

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
    target.Store(document, isEnabled);
}
