#include "editors/equalizer/areas/MAreasEditor.h"

#include "editors/equalizer/areas/MAreaList.h"
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/color/MColorSelectButton.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MPanel.h"
#include "gui/edits/BindText.h"
#include "gui/edits/MEdit.h"
#include "gui/values/MForm.h"
#include "gui/window/layouts/MLayoutSide.h"

static MPresetSource GetAreaPresets(const MLive<FrequencyAreas>& areas)
{
    return { MPresetKind::FrequencyAreas(), areas, &FrequencyAreas::Store };
}

MAreasEditor::MAreasEditor(MControl& owner, const MLive<FrequencyAreas>& areas)
    : MWindow(
        "MEqualizerAreasEditor", { .owner = &owner, .title = Translate("Area settings"), .closeOnDeactivate = true })
{
    options.saveSubcontrolState = false;
    AddPresetBar(*this, GetAreaPresets(areas));
    AddOkCancelButtons(*this, MDialogCancel::Without);

    MForm globals(AddLayout<MLayoutTop>().Add<MPanel>("Globals", Translate("Global settings")), areas);
    globals.knobsInRow = 2;
    globals.Add(FrequencyAreas::rowHeightSetting);
    globals.Add(FrequencyAreas::opacitySetting);
    globals.AddCheckBox(FrequencyAreas::maximizesRowsSetting);
    globals.AddCheckBox(FrequencyAreas::startsOnTopSetting);
    globals.AddCheckBox(FrequencyAreas::invertsRowsSetting);

    MControl& column = AddLayout<MLayoutLeft>().Add<MPanel>("AreaList");
    MLayout& buttons = column.AddLayout<MLayoutBottom>();
    list = &column.AddClient<MAreaList>("ListBox", areas);
    AddCommandButton(
        buttons, "Add", MStdIcon::Add, "<name><img icon=add> button</name> adds a new area.", [this] { OnAddArea(); });
    MButton& remove = AddCommandButton(buttons, "Delete", MStdIcon::Delete,
        "<name><img icon=delete> button</name> deletes selected area.", [this] { list->DeleteSelectedArea(); });

    MControl& properties = AddClient<MPanel>("Properties", Translate("Area properties"));
    properties.layout.minimalClientSize.width = 240;
    AddProperties(properties);
    for (MControl* control : { &properties, static_cast<MControl*>(&remove) })
        EnableIf(*control, [areas] { return !areas->items.empty(); });
}

void MAreasEditor::AddProperties(MControl& parent)
{
    const MLive<FrequencyArea> area = list->GetSelectedArea();
    MForm form(parent, area);
    form.knobsInRow = 2;
    nameEdit = &BindText(form.AddRow<MEdit>("Name"), area.Part(&FrequencyArea::name));
    form.AddRow<MColorSelectButton>("Color", area.Part(&FrequencyArea::color));
    form.Add(FrequencyArea::lowestSetting);
    form.Add(FrequencyArea::highestSetting);
    form.Add(FrequencyArea::rowSetting);
    form.Add(FrequencyArea::heightSetting);
}

void MAreasEditor::OnAddArea()
{
    list->AddArea();
    ApplyRules(*this); // the field is enabled, and has the new name
    nameEdit->SetFocus();
    nameEdit->SelectAll();
}

void ConnectAreasButton(MControl& button, const MLive<FrequencyAreas>& areas)
{
    MPresetUI& presets = button.AddOwnedObject(std::make_unique<MPresetUI>(button, GetAreaPresets(areas)));
    On(button, button.onClick, [&button, &presets, areas] {
        if (presets.ShowPresetMenu(
                Translate("Opens the window where you can edit the areas."), Translate("Closes this menu.")))
            MAreasEditor(button, areas).ShowModal(&button);
    });
}
