#include "adapter/control/MNoteController.h"

#include "io/xml/MXMLDocument.h"
#include "values/descriptions/TextCallbacks.h"

using Mode = MNoteControllerMode;
using Setting = MNoteController::Setting;

template <>
const MEnumNames& GetEnumNames<MNoteControllerMode>()
{
    static constexpr const char* items[]
        = { "Linear", "Logarithmic", "On/Off", "On/Off (all octaves)", "Switch", "Switch (all octaves)" };
    static constexpr MEnumNames names{ items };
    return names;
}

constinit const Setting MNoteController::enabledSetting(
    MField<&MNoteController::isEnabled>(), { .storedName = "Enabled", .hostName = "Enabled" });

constinit const Setting MNoteController::valueSetting(
    MField<&MNoteController::value>(), { .storedName = "Value", .hostName = "Value", .text = &PercentTextCallback });

constinit const Setting MNoteController::maxValueSetting(MField<&MNoteController::maxValue>(),
    { .storedName = "MaxValue", .hostName = "MaxValue", .defaultValue = 1, .text = &PercentTextCallback });

constinit const Setting MNoteController::modeSetting(MField<&MNoteController::mode>(),
    { .storedName = "Mode",
        .defaultValue = static_cast<int>(Mode::Logarithmic),
        .written = MSetting::Written::Always,
        .missing = static_cast<int>(Mode::Logarithmic) });

constinit const Setting MNoteController::channelSetting(
    MField<&MNoteController::channel>(), { .storedName = "Channel", .range = { 0, 16 } });

constinit const Setting MNoteController::noteSetting(MField<&MNoteController::note>(),
    { .storedName = "Note", .range = { 0, 127 }, .defaultValue = 48, .text = &MIDINoteTextCallback });

static constexpr const Setting* settings[]
    = { &MNoteController::enabledSetting, &MNoteController::valueSetting, &MNoteController::maxValueSetting,
          &MNoteController::modeSetting, &MNoteController::channelSetting, &MNoteController::noteSetting };

MNoteController::MNoteController()
{
    ResetSettings(settings, *this);
}

void MNoteController::Store(const MXMLDocument& document)
{
    StoreSettings(document, settings, *this);
    document.Store("ParameterName", target.id);
    // Old documents know two modes only.
    if (const MXMLElement& element = document.GetElement(); document.IsLoading() && element.HasAttribute("Logarithmic"))
        mode = element.GetAttribute("Logarithmic").ToInteger() ? Mode::Logarithmic : Mode::Linear;
}

bool MNoteController::IsKey(int played) const
{
    const bool inAllOctaves = mode == Mode::OnOffAllOctaves || mode == Mode::SwitchAllOctaves;
    return inAllOctaves ? played % 12 == note % 12 : played == note;
}

double MNoteController::MapPitch(double pitch) const
{
    // Note 57 is 440 Hz here, an octave above the usual count. Projects rely on it.
    const double hertz = 440 * std::exp2((pitch - 57) / 12);
    const double way = mode == Mode::Linear ? (hertz - 20) / (20000 - 20) : std::log10(hertz / 20) / 3;
    return value + (maxValue - value) * way;
}
