#include "editors/plugin/MBottomBar.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/MGuard.h"
#include "core/text/Translate.h"
#include "editors/plugin/ABCDEditor.h"
#include "editors/plugin/OnSetAGC.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MStatic.h"
#include "gui/values/MSelector.h"
#include "gui/values/MSwitcher.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "io/MClipboard.h"
#include "plugin/MModule.h"

namespace {

constexpr const char* settingsClipboardFormat = "MAudioPluginSettings";

constinit const MSettingOf<MProcessingSettings> upsamplingSetting(
    MField<&MProcessingSettings::upsamplingFactor>(), { .range = { 1, 4 }, .defaultValue = 1, .format = "{0}x" });
constinit const MSettingOf<MProcessingSettings> autoGainSetting(MField<&MProcessingSettings::autoGain>(), {});

constexpr MSetting snapshotSetting = { .kind = MSetting::Kind::Integer, .range = { 0, MSnapshots::count - 1 } };

constexpr const char* setGainHelp
    = "<name>Set button</name> uses AGC (automatic gain compensation) processor to calculate ideal output gain to make "
      "the output audio loudness equal to the input level. If AGC is turned on, you can turn it off afterwards. If AGC "
      "is turned off, clicking this button will temporarily enable it. To ensure correct results, play a typical part "
      "of your track meanwhile. Noise misjudges changes of the bass and the treble. Note however that the resulting "
      "output gain will probably not fix all cases, and in many cases (e.g. tremolo) this is even not desired.";
constexpr const char* abHelp
    = "<name>A/B button</name> switches between this and the previous snapshot. You can do the same by clicking the "
      "letters, but this way you can close your eyes and listen without prejudice.";
constexpr const char* copySettingsHelp
    = "<name><img icon=clipboardcopy> button</name> copies current settings to "
      "clipboard. Not copied are the other snapshots, upsampling, AGC and the channel mode.";
constexpr const char* pasteSettingsHelp
    = "<name><img icon=clipboardpaste> button</name> pastes settings from the clipboard into the selected snapshot.";

} // namespace

MBottomBar::MBottomBar(MControl* parent, MString name, MCorvaneAudioEffectPlugin& plugin)
    : MPanel(parent, std::move(name))
    , plugin(plugin)
    , row(AddLayout<MLayoutTop>())
{
    AddProcessing();
    AddSnapshots();
    AddButton("copy", MContentData::FromImage(MStdIcon::ClipboardCopy), Translate(copySettingsHelp),
        [this] { CopySettings(); });
    AddButton("paste", MContentData::FromImage(MStdIcon::ClipboardPaste), Translate(pasteSettingsHelp),
        [this] { PasteSettings(); });
}

void MBottomBar::AddProcessing()
{
    const MLive<MProcessingSettings> processing = plugin.GetLiveProcessing();

    auto& upsampling = Add<MSwitcher>("upsampling", processing[upsamplingSetting]);
    CreateLabel(Translate("Upsampling"), upsampling).layout.ratio.x = 0;
    upsampling.layout.ratio.x = 0;
    upsampling.layout.minimalClientSize.width = 60;
    upsampling.SetHelpText(MModule::LoadDocumentation("FUpsampling"));

    MButton& autoGain = AddButton("AGC", MContentData::FromItemText("AGC"), MModule::LoadDocumentation("FAGC"));
    MContentData whileOn = autoGain.GetContent();
    whileOn.colorId = MStdColor::Green;
    Bind(autoGain, processing[autoGainSetting]).SetSwitchedContent(whileOn);

    if (std::ranges::any_of(plugin.GetEffect().description.parameters, &MPluginParameter::isGain))
        AddButton("SetAGC", MContentData::FromItemText(Translate("Set")), Translate(setGainHelp),
            [this] { OnSetAGC(GetWindow(), plugin); });
}

void MBottomBar::AddSnapshots()
{
    auto current = std::make_unique<MValueSetting>(
        snapshotSetting, [this] { return plugin.GetCurrentSnapshot(); },
        [this](double index) { plugin.OnChangePreset(static_cast<int>(index)); });
    current->formatText = [](double index) { return MSnapshots::GetName(static_cast<int>(index)); };
    auto& selector = row.Add<MSelector>("presets", std::move(current));
    selector.SetFont(MStdFont::Bold);
    selector.showBackground = true;
    selector.SetHelpText(MModule::LoadDocumentation("FAHPresets"));

    AddButton("AH", MContentData::FromItemText("A/B"), Translate(abHelp), [this] { OnABClick(); });
    AddButton("Morph", MContentData::FromImage(MStdIcon::Arrow), MModule::LoadDocumentation("FAHMorphing"),
        [this] { OnPresetMorph(GetWindow(), plugin); });
}

MButton& MBottomBar::AddButton(const char* name, MContentData content, MString help, std::function<void()> run)
{
    auto& button = row.Add<MButton>(name, std::move(content));
    button.layout.ratio.x = 0;
    button.SetHelpText(std::move(help));
    if (run)
        On(button, button.onClick, std::move(run));
    return button;
}

void MBottomBar::OnABClick()
{
    plugin.OnChangePreset(plugin.GetPreviousSnapshot());
}

void MBottomBar::CopySettings()
{
    MGuard("MBottomBar::CopySettings", [&] {
        MXMLElement settings(settingsClipboardFormat);
        plugin.StoreSettings(MXMLDocument::Save(settings));
        MWindows::Get().GetClipboard().SetDocument(settingsClipboardFormat, settings);
    });
}

// A clipboard that holds no settings changes nothing.
void MBottomBar::PasteSettings()
{
    MGuard("MBottomBar::PasteSettings", [&] {
        MXMLElement settings = MWindows::Get().GetClipboard().GetDocument(settingsClipboardFormat);
        if (!plugin.presets.kind.HasSettings(settings))
            return;
        plugin.StoreSettings(MXMLDocument::Load(settings));
        plugin.haveValuesChanged = true;
    });
}
