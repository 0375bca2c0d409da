#include "gui/values/MFormPanel.h"

#include "gui/controls/MPanel.h"
#include "gui/values/MSwitcher.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

MControl& AddCaptionedPanel(MControl& parent, const char* caption, const char* help)
{
    MPanel& panel = parent.AddLayout<MLayoutTop>().Add<MPanel>(caption, Translate(caption));
    panel.SetHelpText(Translate(help));
    parent.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = parent.ScaleY(4) });
    return panel;
}

} // namespace

MFormPanel::MFormPanel(MControl& parent, const char* caption, const char* help)
    : MFormPanel(AddCaptionedPanel(parent, caption, help))
{
}

MFormPanel::MFormPanel(MControl& filled)
    : panel(filled)
    , mode(filled.GetTopLevel().GetEditorMode())
{
}

// Rows that follow each other share a grid, and so the width of their labels.
void MFormPanel::UseGrid(int columns)
{
    if (columns != gridColumns || panel.GetLayouts().empty() || panel.GetLayouts().back().get() != grid)
        grid = &panel.AddLayout<MLayoutGrid>(columns);
    gridColumns = columns;
}

MControlValue& MFormPanel::Add(Value value)
{
    if (value->GetSetting()->IsChoice())
        return AddRow<MSwitcher>(std::move(value));
    UseGrid(mode == MEditorMode::Sliders ? 2 : 2 * knobsInRow);
    return CreateSettingControl(panel, mode, std::move(value));
}

MCheckBox& MFormPanel::AddCheckBox(Value value)
{
    const MString name = GetControlName(*value->GetSetting());
    UseGrid(1);
    return panel.GetLayouts().back()->Add<MCheckBox>(name, std::move(value));
}

MCaptionButton& MFormPanel::AddCommand(const char* text, const char* help, std::function<void()> run)
{
    MCaptionButton& button = AddCaptionButton(panel, text, MContentData::FromText(Translate(text)));
    button.SetHelpText(Translate(help));
    On(panel, button.onClick, std::move(run));
    return button;
}

MCaptionButton& MFormPanel::AddSwitch(Value value)
{
    const MSetting& setting = *value->GetSetting();
    const MContentData label = MContentData::FromText(Translate(setting.label));
    return Bind(AddCaptionButton(panel, GetControlName(setting), label), std::move(value));
}

MCaptionButton& MFormPanel::AddEnableSwitch(Value value)
{
    const MString name = GetControlName(*value->GetSetting());
    MCaptionButton& button = AddCaptionButton(panel, name, MContentData::FromImage(MStdIcon::Enable));
    Bind(button, std::move(value));
    EnableChildrenIf(panel, [&button] { return button.IsSwitched(); });
    return button;
}
