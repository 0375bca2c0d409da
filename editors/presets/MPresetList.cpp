#include "editors/presets/MPresetList.h"

#include "gui/style/MDrawerUsingStyle.h"

MPresetList::MPresetList(MControl* parent, MString name, MPresetPreview preview)
    : MListBoxT(parent, std::move(name))
    , preview(std::move(preview))
{
    options.enableSaveState = false; // no row is selected but by the user, or for the current preset
    listOptions.needsCurrent = false;
    listOptions.itemHeight = MListOptions::ownHeights;
    listOptions.computeColumnCount = true;
}

void MPresetList::ShowFolder(const MPresetFolder& newFolder)
{
    if (folder == newFolder)
        return;
    const std::optional<MPreset> selected = GetCurrentPreset();
    const bool isSameFolder = folder && folder->FindIn(newFolder.GetRoot().GetElement()) == &newFolder.GetElement();
    const int firstRow = isSameFolder ? GetFirstVisibleRow() : 0;
    folder.reset(); // a list that is left half filled is filled again next time
    ClearItems();
    presets.clear();

    for (MPreset& preset : newFolder.GetPresets())
        if (std::optional<MContentData> content = preview.MakePresetContent(preset)) {
            presets.push_back(std::move(preset));
            AddNewItem(std::move(*content));
        }
    MeasureColumns();
    Actualise();
    folder = newFolder;
    if (selected)
        SetCurrentPreset(*selected);
    SetFirstVisibleRow(firstRow); // the user may have scrolled away from the selected one
}

void MPresetList::MeasureColumns()
{
    constexpr int gap = 10;
    const MDrawerUsingStyle drawer = CreateDrawer();
    int widest = 0;
    for (int row = 0; row < GetItemCount(); ++row)
        widest = std::max(widest, GetItem(row).content.Measure(drawer).width);
    listOptions.columnWidth = widest + ScaleX(gap);
    measuredScale = ScaleX(100);
}

void MPresetList::UpdateClientRectangle()
{
    if (measuredScale != ScaleX(100))
        MeasureColumns();
    MListBoxT::UpdateClientRectangle();
}

std::optional<MPreset> MPresetList::GetCurrentPreset() const
{
    return IsValidIndex(GetCurrent()) ? std::optional(presets[GetCurrent()]) : std::nullopt;
}

void MPresetList::SelectBesideCurrent()
{
    SetCurrent(IsValidIndex(GetCurrent() + 1) ? GetCurrent() + 1 : GetCurrent() - 1);
    isChosenByUser = false;
}

void MPresetList::ClickItem(const MSystemEvent& event, int index)
{
    isChosenByUser = true;
    MListBoxT::ClickItem(event, index);
}

void MPresetList::SetCurrentPreset(const MPreset& preset)
{
    if (!folder)
        return;
    const MPresetFolder library = folder->GetRoot();
    const MXMLElement* present = preset.GetFolder().GetRoot() == library
        ? &preset.GetElement()
        : preset.FindIn(library.GetElement(), MPreset::Replaced::Counts);
    for (int row = 0; row < GetItemCount(); ++row)
        if (&presets[row].GetElement() == present)
            SetCurrent(row);
}
