#include "editors/plugin/MCustomEditor.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/text/Translate.h"
#include "editors/plugin/macros/MMultiParameterBlock.h"
#include "editors/plugin/parameters/PluginParametersExt.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "values/MValueSetting.h"

MCustomEditor::MCustomEditor(MCorvaneAudioEffectPlugin& plugin)
    : MEditorWindow(plugin)
    , product(plugin)
{
    CreateEditorContents();
}

void MCustomEditor::CreateEditorContents()
{
    CreateBody(CreateTopPanel());
}

MControl& MCustomEditor::CreateTopPanel()
{
    Bind(AddCaptionButton(*this, "Bypass", MContentData::FromItemText(Translate("Bypass"))),
        MakeSwitch([this] { return static_cast<bool>(product.bypass); },
            [this](bool on) {
                product.bypass = on;
                product.OnBypassButton();
            }));
    return *this;
}

void MCustomEditor::CreateBody(MControl& body)
{
    body.AddLayout<MLayoutTop>().Add<MPanel>("UserControls");
    MControl& container = body.AddClient<MPanel>("PluginParametersContainer");
    container.AddClient<PluginParametersExt>("MainPluginParameters", plugin).BuildContainer(&plugin.GetEffect());
    CreateEditorsPanel(container.AddLayout<MLayoutBottom>().Add<MPanel>("MultiParameters"), plugin);
    for (MAutomationAdapter* adapter : plugin.GetAutomationAdapters())
        adapter->ConnectEditor();
}
