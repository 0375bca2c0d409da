#include "editors/plugin/settings/MSettingsMenu.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/files/MFile.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/plugin/MEditorWindow.h"
#include "editors/plugin/MWindowsUser.h"
#include "editors/plugin/midi/ControllerEditor.h"
#include "editors/plugin/settings/AddMenuButton.h"
#include "editors/plugin/settings/MTexturedStyleConfiguration.h"
#include "editors/plugin/settings/SettingsWindow.h"
#include "editors/plugin/settings/Support.h"
#include "editors/presets/ConfirmReset.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "io/xml/MXMLWriter.h"
#include "plugin/MModule.h"
#include "plugin/MUserPreferences.h"

enum class MSettingsMenu::Command {
    MIDISettings = 0,
    Style = 1,
    Home = 10,
    ContactSupport = 11,
    MailSupport = 12,
    Tutorials = 13,
    CheckForUpdates = 15,
    Settings = 20,
    SetDefaultSize = 21,
    SetDefaultSettings = 22,
    ResetSizeAndStyle = 23,
    Sliders = 30, // these three in the order of MEditorMode
    Knobs,
    Buttons,
};

MSettingsMenu::MSettingsMenu(MEditorWindow& editor, MCorvaneAudioEffectPlugin& plugin)
    : editor(editor)
    , plugin(plugin)
{
    MCaptionButton& button = AddMenuButton(
        editor, "settings", "MixerModeMenu", MContentData::FromItemText(Translate("Settings")),
        [this](MMenu& menu) { CreateSettingsMenu(menu); },
        [this](MMenuItem::Id chosen) { OnSettingsMenu(static_cast<Command>(chosen)); });
    button.SetHelpText(MModule::LoadDocumentation("FPluginSettings"));
    button.separator = true;
}

void MSettingsMenu::CreateSettingsMenu(MMenu& menu) const
{
    const auto add = [&](Command command, MStdIcon icon, const char* caption, const char* help, bool isEnabled = true) {
        menu.AddItem(MMenuItem::WithDescription(Translate(caption), Translate(help), icon, static_cast<int>(command)))
            .enabled
            = isEnabled;
    };

    add(Command::Settings, MStdIcon::Process, "Settings",
        "Displays plugin processing settings defining mostly audio quality and performance.");
    add(Command::MIDISettings, MStdIcon::Process, "MIDI settings", "Displays a setup for external MIDI controllers.");
    add(Command::Style, MStdIcon::Eye, "Style",
        "Shows a style configuration, which defines appearance and size of the plugin.");
    menu.AddSeparator();

    add(Command::SetDefaultSize, MStdIcon::Process, "Set default editor size",
        "Sets current size of the GUI as default for all new instances of this plugin.");
    add(Command::ResetSizeAndStyle, MStdIcon::Process, "Reset default editor size and style",
        "Reverts to original style and default size of the GUI.");
    add(Command::SetDefaultSettings, MStdIcon::Process, "Set default settings",
        "Makes the current settings the ones that every new instance starts with.");
    menu.AddSeparator();

    const MString modeHelp
        = Translate("Shows the values of all instances as {0}. Open ones may need a restart of your host.");
    for (const MEditorMode mode : { MEditorMode::Sliders, MEditorMode::Knobs, MEditorMode::Buttons })
        menu.AddItem(MMenuItem::WithDescription(GetEnumName(mode), Format(modeHelp, GetEnumName(mode).ToLower()),
            mode == editor.GetTopLevel().GetEditorMode() ? MStdIcon::CheckBoxOn : MStdIcon::CheckBoxOff,
            static_cast<int>(Command::Sliders) + static_cast<int>(mode)));
    menu.AddSeparator();

    const bool hasServer = !MUserPreferences::GetSupportServer().IsEmpty();
    const bool hasWebSite = !MUserPreferences::GetWebSite().IsEmpty();
    add(Command::CheckForUpdates, MStdIcon::Process, "Check for updates",
        "Checks Corvane server for potential updates.", hasServer);
    add(Command::Home, MStdIcon::WWW, "Home", "Opens Corvane web site.", hasWebSite);
    add(Command::Tutorials, MStdIcon::WWW, "Audio tutorials", "Opens Corvane audio processing tutorials page.",
        hasWebSite);
    add(Command::ContactSupport, MStdIcon::Pencil, "Contact support", "Lets you write a message to Corvane.",
        hasServer);
    add(Command::MailSupport, MStdIcon::Mail, "Mail support", "Opens a mail to Corvane support in your mail client.",
        !MUserPreferences::GetSupportMail().IsEmpty());
}

void MSettingsMenu::OnSettingsMenu(Command command)
{
    switch (command) {
    case Command::Settings:
        return settingsWindow.Open<SettingsWindow>(editor, plugin);
    case Command::MIDISettings:
        return ShowControllerEditor(editor, plugin);
    case Command::Style:
        return OnEditStyle();
    case Command::SetDefaultSize:
        editor.StoreCurrentSizeAsDefault();
        return Inform("Default editor size has successfully been set.");
    case Command::ResetSizeAndStyle:
        return ResetDefaultSizeAndStyle();
    case Command::SetDefaultSettings:
        plugin.SetDefaultSettingsToCurrent();
        return Inform("Default settings have successfully been set.");
    case Command::Sliders:
    case Command::Knobs:
    case Command::Buttons:
        MUserPreferences::SetEditorMode(
            static_cast<MEditorMode>(static_cast<int>(command) - static_cast<int>(Command::Sliders)));
        return editor.RecreateEditor();
    case Command::CheckForUpdates:
        return Support::CheckForUpdates(editor, plugin.productName);
    case Command::Home:
        return Support::OpenPage("/plugins/product.php?id=" + plugin.productName);
    case Command::Tutorials:
        return Support::OpenPage("/audiotutorials/");
    case Command::ContactSupport:
        return Support::SendNote(editor, plugin.productName);
    case Command::MailSupport:
        return Support::MailSupport(editor, plugin.productName);
    }
}

void MSettingsMenu::OnEditStyle()
{
    auto& style = dynamic_cast<MTexturedStyle&>(editor.GetTopLevel().GetChosenStyle());
    // "Cancel" leaves the file alone: another host may have saved a newer style, or the user has just reset it.
    if (MTexturedStyleConfiguration::ShowConfiguration(editor, style)) {
        MXMLElement settings("StyleConfiguration");
        style.SaveSettings(settings);
        MXMLWriter::SaveFile(settings, MWindowsUser::GetStyleFilePath());
    }
    if (plugin.editor.IsOpen())
        plugin.editor.RequestSize(editor.GetSize());
}

void MSettingsMenu::ResetDefaultSizeAndStyle()
{
    if (!ConfirmReset(Translate("Are you sure you want to reset the default editor size and style?"), editor))
        return;
    MUserPreferences::ResetDefaultSize(plugin.productName);
    if (const MString path = MWindowsUser::GetStyleFilePath(); MFile::Exists(path))
        MFile::Delete(path);
    Inform("Default editor size and style have successfully been reverted to original settings. Please restart your "
           "host for the changes to take effect.");
}

void MSettingsMenu::Inform(const char* text)
{
    MMessageDialogWindow::ShowInformation(Translate(text), &editor);
}
