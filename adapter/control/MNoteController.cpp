#include "adapter/control/MNoteController.h"

#include "adapter/control/MIDITexts.h"
#include "io/xml/MXMLDocument.h"
#include "values/AudibleRange.h"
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

constinit const Setting MNoteController::valueSetting(MField<&MNoteController::value>(),
    { .storedName = "Value",
        .label = "Min value",
        .hostName = "Value",
        .text = &PercentTextCallback,
        .help = "<name>Min value</name> defines minimum value for the target parameter." });

constinit const Setting MNoteController::maxValueSetting(MField<&MNoteController::maxValue>(),
    { .storedName = "MaxValue",
        .label = "Max value",
        .hostName = "MaxValue",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Max value</name> defines maximum value for the target parameter." });

constinit const Setting MNoteController::modeSetting(MField<&MNoteController::mode>(),
    { .storedName = "Mode",
        .label = "Mode",
        .defaultValue = static_cast<int>(Mode::Logarithmic),
        .written = MSetting::Written::Always,
        .missing = static_cast<int>(Mode::Logarithmic),
        .help = "<name>Mode</name> controls how the controller works. <value>Logarithmic</value> scale is useful for "
                "oscillator frequencies, however may not be useful for general parameters. <value>On/off</value> modes "
                "react only to single notes and can be used for triggers. <value>Switch</value> modes are similar, but "
                "only recognize when a note is pressed. In all octaves mode it doesn't matter which octave is used. "
                "This is useful, for example, if any note C should switch something on and off." });

constinit const Setting MNoteController::channelSetting(MField<&MNoteController::channel>(),
    { .storedName = "Channel",
        .label = "Channel",
        .range = { 0, 16 },
        .text = &MIDIChannelTextCallback,
        .help = midiChannelHelp });

constinit const Setting MNoteController::noteSetting(MField<&MNoteController::note>(),
    { .storedName = "Note",
        .label = "Note",
        .range = { 0, 127 },
        .defaultValue = 48,
        .text = &MIDINoteTextCallback,
        .help
        = "<name>Note</name> defines controller's target MIDI note. It is used only in the On/Off and Switch modes." });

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
    target.Store(document, isEnabled);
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
    constexpr double low = lowestAudibleFrequency, high = highestAudibleFrequency, decades = 3;
    const double fraction = mode == Mode::Linear ? (hertz - low) / (high - low) : std::log10(hertz / low) / decades;
    return value + (maxValue - value) * fraction;
}
