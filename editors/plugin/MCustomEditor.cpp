#include "editors/plugin/MCustomEditor.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/MGuard.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/plugin/MBottomBar.h"
#include "editors/plugin/MPerformanceView.h"
#include "editors/plugin/multiparameters/MMultiParameterBlock.h"
#include "editors/plugin/parameters/PluginParametersExt.h"
#include "editors/plugin/settings/ChannelModeButton.h"
#include "editors/plugin/settings/MSettingsMenu.h"
#include "editors/presets/MPresetUI.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/text/Markup.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "plugin/MModule.h"
#include "plugin/MUserPreferences.h"
#include "values/MValueSetting.h"

static constexpr const char* panicHelp
    = "<name>! button</name> starts the processing anew. Your settings stay.<p>Click it when the track has fallen "
      "silent because another plugin has sent extremely high values.";

MCustomEditor::MCustomEditor(MCorvaneAudioEffectPlugin& plugin)
    : MEditorWindow(plugin)
    , product(plugin)
{
    CreateEditorContents();
}

void MCustomEditor::CreateEditorContents()
{
    CreateBody(CreateTopPanel());
    CreateEditorHeader();
}

MControl& MCustomEditor::CreateTopPanel()
{
    AddPresetBar(*this, plugin.presets).GetPresetButton()->SetHelpText(MModule::LoadDocumentation("FPresets"));
    MControl* body = MPerformanceView::CreateSidePanel(*this, plugin);

    Bind(AddCaptionButton(*this, "Bypass", MContentData::FromItemText(Translate("Bypass"))),
        MakeSwitch([this] { return static_cast<bool>(product.bypass); },
            [this](bool on) {
                product.bypass = on;
                product.OnBypassButton();
            }))
        .SetHelpText(Translate("<name>Bypass button</name> lets the sound pass unchanged, so that you can compare."));

    MContentData mark = MContentData::FromItemText("!");
    mark.font = MStdFont::Bold;
    MCaptionButton& panic = AddCaptionButton(*this, "Panic", mark);
    panic.SetHelpText(Translate(panicHelp));
    On(*this, panic.onClick, [this] { plugin.OnPanicButton(); });
    return body != nullptr ? *body : *this;
}

void MCustomEditor::CreateEditorHeader()
{
    MGuard("MCustomEditor::CreateEditorHeader", MUserPreferences::AddOnlinePresetExchangeEntry);
    SetCaptionContent(MContentData::FromStml(
        Format("<p singleline=1>{0} <normal>({1})", EscapeMarkup(plugin.productName), MModule::version)));
    SetHelpText(MModule::LoadDocumentation(plugin.productName));
    AddChannelModeButton(*this, plugin);
    AddOwnedObject(std::make_unique<MSettingsMenu>(*this, product));

    // First of all layouts, so that it spans the whole width.
    MLayout& bottom = AddLayout<MLayoutBottom>();
    bottom.Add<MBottomBar>("container", product);
    MoveLayoutToFront(bottom);
}

void MCustomEditor::CreateBody(MControl& body)
{
    body.AddLayout<MLayoutTop>().Add<MPanel>("UserControls");
    MControl& container = body.AddClient<MPanel>("PluginParametersContainer");
    container.AddClient<PluginParametersExt>("MainPluginParameters", plugin).BuildContainer(&plugin.GetEffect());
    CreateEditorsPanel(container.AddLayout<MLayoutBottom>().Add<MPanel>("MultiParameters"), plugin);
}
