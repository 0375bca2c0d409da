#include "editors/plugin/parameters/MPluginParameters.h"

#include "core/text/Translate.h"
#include "editors/plugin/parameters/BuildAutomaticEditor.h"
#include "gui/controls/MScroller.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "plugin/MPlugin.h"
#include "values/MLiveRound.h"

MPluginParameters::MPluginParameters(MControl* parent, MString name, const Setup& setup)
    : MPanel(parent, std::move(name), setup.frame)
    , setup(setup)
{
    MLayout& pages = AddLayout<MLayoutSwitch>();
    if (setup.isScrollable)
        scroller = &pages.Add<MScroller>("container", MScroller::Bars{ .vertical = true });
    fillContainer = &pages.Add<MPanel>("fillcontainer");
}

MPluginParameters::~MPluginParameters()
{
    ClearControlTable();
}

void MPluginParameters::ClearControlTable()
{
    if (source != nullptr && part == Part::Standard && source->editor)
        source->editor->ForgetEditor();
    source = nullptr;
    advanced.reset();
    userPanel = rightPanel = nullptr;
    fillContainer->DeleteChildren();
    if (scroller != nullptr)
        scroller->GetContainer().DeleteChildren();
}

void MPluginParameters::BuildContainer(MPlugin* newSource, Part newPart)
{
    if (newSource == source)
        return;
    const bool hadFocus = HasFocus();
    {
        const MTopLevel::Pause pause(GetTopLevel());
        ClearControlTable();
        source = newSource;
        part = newPart;
        const bool scrolls = scroller != nullptr && source != nullptr && source->description.panelLayout.scrolls;
        fillContainer->SetVisible(!scrolls);
        if (scroller != nullptr)
            scroller->SetVisible(scrolls);
        if (source != nullptr)
            BuildAutomaticEditor(*this, scrolls ? scroller->GetContainer() : *fillContainer);
        if (source != nullptr && part == Part::Standard && source->editor && userPanel)
            source->editor->CreateEditor(userPanel.Get());
    }
    if (GetTopLevel().IsReady())
        GetTopLevel().ForgetMinimalSize();
    if (hadFocus)
        FocusNext();
}

void MPluginParameters::OnValueChanged(int index)
{
    source->OnParameterChange(index);
    if (source->description.parameters[index].updateAfterChange)
        source->NeedUpdate();
    mainPanel->onParameterChange.Post({ .sender = mainPanel, .item = index });
    mainPanel->OnParameterChanged(index);
    MLiveRound::NoteChange();
}

void MPluginParameters::CreateAdvancedWindow()
{
    advanced = std::make_unique<MPluginParameters>(
        nullptr, GetWindow().GetName() + "Advanced", Setup{ .frame = Frame::Shown, .isScrollable = true });
    advanced->mainPanel = this;
    advanced->SetControlType(MControlType::Window);
    advanced->GetTopLevel().Create({ .owner = this,
        .title = Translate("Advanced settings"),
        .size = { 360, 300 },
        .inTaskBar = true,
        .closeOnDeactivate = true });
    advanced->layout.minimalClientSize = { 280, 60 };
    advanced->BuildContainer(source, Part::Advanced);
}

void MPluginParameters::OnShowAdvanced()
{
    if (advanced)
        advanced->Show();
}
