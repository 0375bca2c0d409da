#include "adapter/control/MMIDISetup.h"

#include "adapter/control/MController.h"
#include "adapter/control/MIDITexts.h"
#include "io/xml/MXMLDocument.h"

template <auto member>
using OfPresetSwitch = MField<&MMIDISetup::presetSwitch, member>;

constinit const MMIDISetup::Setting MMIDISetup::controllersSetting(
    MField<&MMIDISetup::controllersEnabled>(), { .storedName = "ControllersEnabled" });

constinit const MMIDISetup::Setting MMIDISetup::noteControllersSetting(
    MField<&MMIDISetup::noteControllersEnabled>(), { .storedName = "NoteControllersEnabled" });

constinit const MMIDISetup::Setting MMIDISetup::presetSwitchSetting(
    OfPresetSwitch<&PresetSwitch::isEnabled>(), { .storedName = "Enabled" });

constinit const MMIDISetup::Setting MMIDISetup::presetChannelSetting(OfPresetSwitch<&PresetSwitch::channel>(),
    { .storedName = "Channel",
        .label = "Channel",
        .range = { 0, 16 },
        .text = &MIDIChannelTextCallback,
        .help = midiChannelHelp });

constinit const MMIDISetup::Setting MMIDISetup::presetSourceSetting(OfPresetSwitch<&PresetSwitch::source>(),
    { .storedName = "Controller",
        .label = "Controller",
        .range = { 0, MController::VelocityOn },
        .text = &MIDISourceTextCallback,
        .help = midiSourceHelp });

void MMIDISetup::Store(const MXMLDocument& document)
{
    StoreSettings(document, std::array{ &controllersSetting, &noteControllersSetting }, *this);
    StoreSettings(document.GetSubItem("PreviousNextPresetController"),
        std::array{ &presetSwitchSetting, &presetSourceSetting, &presetChannelSetting }, *this);
}
