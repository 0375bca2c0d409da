#include "editors/plugin/settings/SettingsWindow.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/plugin/MWindowsUser.h"
#include "editors/plugin/settings/ChannelModeButton.h"
#include "editors/plugin/settings/SurroundSettingsWindow.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MPanel.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "plugin/MModule.h"
#include "plugin/MUserPreferences.h"
#include "presets/MPresetCommands.h"

namespace {

constexpr int heightInOneColumn = 860; // at 100 %

constexpr const char* generalSettingsHelp
    = "<name>General settings</name> hold for all instances of the plugin, except for <reference>High-quality "
      "upsampling</reference>, which is saved with the project.<p><reference>Exchange now!</reference> sends the "
      "presets that you have named to the exchange server, and adds those of other users to your library. It is grey "
      "while no server is set up.<p>Whatever <reference>Show confirmations</reference> says, you are asked before "
      "presets or files are deleted or replaced.";
constexpr const char* protectionHelp
    = "<name>Automation protection</name> says in what steps multiparameters in the modes <value>Switch</value> and "
      "<value>Trigger</value> move their parameters. Smaller steps take more CPU. What your host automates glides by "
      "itself, whatever you choose here.";

struct ProtectionLevel {
    const char* name;
    const char* description;
    int blockSize;
};

constexpr ProtectionLevel protectionLevels[] = {
    { "Minimal protection", "Steps of up to 2048 samples, with the least CPU.", 2048 },
    { "Normal protection", "Steps of 256 samples, usually good enough.", 256 },
    { "High protection", "Steps of 32 samples, with more CPU.", 32 },
    { "Very high protection", "Steps of 8 samples, with much more CPU.", 8 },
    { "Extreme protection", "A step for each sample, with the most CPU.", 1 },
};

constinit const MSettingOf<MProcessingSettings> highQualitySetting(
    MField<&MProcessingSettings::highQualityUpsampling>(), {});

// A switch for a preference. Its file is read once, not in every pass. A choice that can't be written raises, and the
// box stays as it was.
MValueHandle MakePreference(bool first, void (*write)(bool))
{
    const auto isOn = std::make_shared<bool>(first);
    return MakeSwitch([isOn] { return *isOn; },
        [isOn, write](bool on) {
            write(on);
            *isOn = on;
        });
}

MCheckBox& AddBoxRow(MControl& panel, const MString& name, const MString& markup)
{
    MContentData label = MContentData::FromStml(markup);
    label.alignment = MAlignment::Left;
    auto& box = panel.AddLayout<MLayoutTop>().Add<MCheckBox>(name, std::move(label));
    box.options.useParentHelp = true;
    return box;
}

// Makes the box a radio button, by binding it to the item "on" of a switch.
MCheckBox& BindChoice(MCheckBox& box, std::function<bool()> isChosen, std::function<void()> choose)
{
    constexpr int on = 1;
    return Bind(box, MakeSwitch(std::move(isChosen), [choose = std::move(choose)](bool) { choose(); }), on);
}

} // namespace

SettingsWindow::SettingsWindow(MControl& owner, MAudioEffectPluginToAudioPluginAdapter& plugin)
    : MWindow(
        "Settings", { .owner = &owner, .title = Translate("Settings"), .inTaskBar = true, .closeOnDeactivate = true })
    , plugin(plugin)
    , processing(plugin.GetLiveProcessing())
{
    // In one column it would reach beyond a low screen.
    const bool isWide = owner.GetTopLevel().GetWorkArea().height < ScaleY(heightInOneColumn);
    AddGeneral(AddLayout<MLayoutTop>().Add<MPanel>("general", Translate("General settings")));
    MLayout& choices = AddLayout<MLayoutGrid>(isWide ? 2 : 1);
    AddChannelModes(choices.Add<MPanel>("Channel", Translate("Channel mode")));
    AddProtectionLevels(choices.Add<MPanel>("Modulator", Translate("Automation protection")));
}

void SettingsWindow::AddGeneral(MControl& panel)
{
    using Preferences = MUserPreferences;
    panel.SetHelpText(Translate(generalSettingsHelp));
    const auto add = [&](const char* name, const char* markup, MValueHandle value) -> MCheckBox& {
        return Bind(AddBoxRow(panel, name, Translate(markup)), std::move(value));
    };

    add("enableonlinepresetexchange",
        "<p><b>Enable online preset exchange</b><p>This feature shares your presets and receives presets from other "
        "users.",
        MakePreference(Preferences::IsOnlinePresetExchangeEnabled(), Preferences::SetOnlinePresetExchangeEnabled));
    auto& exchange = panel.GetLayouts().back()->Add<MButton>("onlinepresetexchangenow", MString("Exchange now!"));
    exchange.layout.ratio = { 0, 0 };
    exchange.SetEnabled(!Preferences::GetPresetExchangeServer().IsEmpty());
    On(exchange, exchange.onClick, [this] {
        MPresetDialogWindows::RunCommand(*this, plugin.presets, &MPresetCommands::ReportOnlinePresetExchange);
    });

    add("showconfirmations",
        "<p><b>Show confirmations for destructive actions</b><p>Asks before all bands, or the default editor "
        "size and style, are reset. Deleting or replacing a preset or a file always asks.",
        MakePreference(Preferences::IsConfirmationEnabled(), Preferences::SetConfirmationEnabled));
    add("hqupsampling",
        "<p><b>High-quality upsampling</b><p>Provides maximum quality when upsampling, but requires more CPU and "
        "induces latency.",
        processing[highQualitySetting]);

    MCheckBox& compatibility = add("automationcompatibilitymode",
        "<p><b>Automation compatibility mode</b><p>Keeps the order of the parameters that your host automates the same "
        "in every version. Note that it is a system global setting.",
        MakePreference(Preferences::IsAutomationCompatibilityMode(), Preferences::SetAutomationCompatibilityMode));
    InformAfterChange(compatibility,
        "The automation compatibility mode has been changed. You need to restart the plugin in order for the setting "
        "to take effect. Note that your host then finds the multiparameters under other numbers, so their automation "
        "in existing projects moves the wrong ones. Leave the mode on, unless your projects were made without it.");

    add("TabletMode",
        "<p><b>Tablet mode</b><p>Enables better support for tablets at the expense of worse support for mouse.",
        MakeSwitch(MWindowsUser::IsTabletMode, MWindowsUser::SetTabletMode));

    MCheckBox& surround = add("SurroundActivated",
        "<p><b>Activate surround</b><p>You may disable surround for some older hosts, which do not support surround "
        "compliant plugins.",
        MakePreference(Preferences::IsSurroundEnabled(), Preferences::SetSurroundEnabled));
    InformAfterChange(surround,
        "Please restart your host for the settings to take effect. You may also need to make your host rescan the "
        "plugins.");
}

void SettingsWindow::InformAfterChange(MControl& box, const char* text)
{
    On(box, box.onNotify, [this, text] { MMessageDialogWindow::ShowInformation(Translate(text), this); });
}

void SettingsWindow::AddChannelModes(MControl& panel)
{
    panel.SetHelpText(MModule::LoadDocumentation("FChannelMode"));
    const bool hasSurround = MUserPreferences::IsSurroundEnabled();
    const MLive<MChannelMode> chosen = processing.Part(&MProcessingSettings::channelMode);
    for (int index = 0; index < channelModeCount; ++index) {
        const auto mode = static_cast<MChannelMode>(index);
        MCheckBox& box = AddBoxRow(panel, Format("mode{0}", index), GetChannelModeText(mode));
        BindChoice(
            box, [=] { return *chosen == mode; }, [=] { chosen.Set(mode); });
        box.SetEnabled(mode != MChannelMode::Surround || hasSurround);
    }
    if (!hasSurround)
        return;
    auto& surround = panel.AddLayout<MLayoutTop>().Add<MButton>("SurroundSettings", MString("Surround settings"));
    On(surround, surround.onClick, [this] {
        SurroundSettingsWindow window(*this, processing);
        window.ShowModal(this);
    });
}

void SettingsWindow::AddProtectionLevels(MControl& panel)
{
    panel.SetHelpText(Translate(protectionHelp));
    for (const ProtectionLevel& level : protectionLevels) {
        MCheckBox& box = AddBoxRow(panel, Format("protection{0}", level.blockSize),
            Format("<p><b>{0}</b><p>{1}", level.name, level.description));
        BindChoice(
            box, [this, &level] { return plugin.GetModulationBlockSize() == level.blockSize; },
            [this, &level] { plugin.SetModulationBlockSize(level.blockSize); });
    }
}
