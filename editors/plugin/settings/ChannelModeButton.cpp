#include "editors/plugin/settings/ChannelModeButton.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/text/Translate.h"
#include "editors/plugin/settings/AddMenuButton.h"
#include "gui/text/Markup.h"
#include "gui/window/Rules.h"
#include "plugin/MModule.h"
#include "plugin/MUserPreferences.h"

MString GetChannelModeText(MChannelMode mode)
{
    const MChannelModeInfo& info = GetChannelModeInfo(mode);
    return "<p><b>" + MString(info.displayName) + "</b><p>" + EscapeMarkup(Translate(info.help));
}

static void FillChannelModeMenu(MMenu& menu)
{
    for (int index = 0; index < channelModeCount; ++index) {
        const auto mode = static_cast<MChannelMode>(index);
        MContentData text = MContentData::FromStml(GetChannelModeText(mode));
        text.alignment = MAlignment::Left;
        menu.AddNewItem(std::move(text), index).enabled
            = mode != MChannelMode::Surround || MUserPreferences::IsSurroundEnabled();
    }
}

void AddChannelModeButton(MControl& editor, MAudioEffectPluginToAudioPluginAdapter& plugin)
{
    const MLive<MChannelMode> mode = plugin.GetLiveProcessing().Part(&MProcessingSettings::channelMode);
    MCaptionButton& button = AddMenuButton(editor, "ChannelMode", "ChannelModeMenu", {}, FillChannelModeMenu,
        [mode](MMenuItem::Id chosen) { mode.Set(static_cast<MChannelMode>(chosen)); });
    button.minimalWidth = 36;
    button.SetHelpText(MModule::LoadDocumentation("FChannelMode"));
    FollowChange(
        editor, [mode] { return *mode; },
        [&button](MChannelMode shown) {
            button.SetContentData(MContentData::FromItemText(GetChannelModeInfo(shown).shortName));
        });
}
