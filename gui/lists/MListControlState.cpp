#include "gui/lists/MListControl.h"

#include "core/text/Translate.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/window/MDescriptionReader.h"

bool MListControl::SaveState(MXMLElement& element) const
{
    bool written = MControl::SaveState(element);
    if (IsValidIndex(current) && !GetItem(current).GetText().IsEmpty()) {
        element.SetAttribute("selected", GetItem(current).GetText());
        written = true;
    }

    for (const std::unique_ptr<MListItem>& item : items) {
        const bool checked = listOptions.itemChecks && item->IsChecked();
        const bool selected = listOptions.multiSelect && item->selected;
        if ((!checked && !selected) || item->GetText().IsEmpty())
            continue;
        MXMLElement& stored = element.AddSubItem("item");
        stored.SetAttribute("id", item->GetText());
        if (checked)
            stored.SetInt64Attribute("check", static_cast<int>(item->GetCheckState()));
        if (selected)
            stored.SetInt64Attribute("selected", 1);
        written = true;
    }
    return written;
}

void MListControl::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    for (const std::unique_ptr<MListItem>& item : items) {
        item->MListItem::SetCheckState(MCheckBoxState::Off); // only its own, never the setting that it may stand for
        item->selected = false;
    }
    Invalidate();
    SetCurrent(FindItemByText(element.GetAttribute("selected")), MNotify::Yes);

    for (const MXMLElement& stored : element) {
        const int index = stored.GetName().EqualsNoCase("item") ? FindItemByText(stored.GetAttribute("id")) : -1;
        if (index < 0)
            continue;
        if (ShowsCheckBox(index))
            SetItemCheck(index, MListItem::ReadCheckState(stored), MNotify::Yes);
        SelectItem(index, MDescriptionReader(stored).Get("selected", false), MNotify::Yes);
    }
}

void MListControl::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    const MDescriptionReader reader(element);
    reader.Read("multiselect", listOptions.multiSelect);
    reader.Read("selectonmove", listOptions.selectOnMove);
    reader.Read("itemchecks", listOptions.itemChecks);
    reader.Read("itemmovable", listOptions.itemMovable);
    if (int height; reader.ReadPixels("itemheight", height))
        listOptions.itemHeight = height;
    reader.ReadCount("columncount", listOptions.columnCount);
    reader.ReadPixels("columnwidth", listOptions.columnWidth);
    reader.Read("computecolumncount", listOptions.computeColumnCount);
    reader.ReadCount("minvisiblerows", listOptions.minimalVisibleRows);
    MListControl::Actualise();
    SetCurrent(reader.Get("selected", -1));
}

void MListControl::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    help.SetAttribute("controlname", Translate(listOptions.multiSelect ? "Multi-selection listbox" : "Listbox"));
    AddHelpHint(help, clickHint);
    if (listOptions.itemMovable)
        AddHelpHint(
            help, "<control>Left mouse button drag</control> changes the order of items by moving selected item(s).");
    AddHelpHint(help, "<control>Mouse-wheel</control> scrolls the view.");
    AddHelpHint(help,
        "<control>Arrow keys</control>, <control>page-up</control> and <control>page-down</control> move the "
        "selection.");
    AddHelpHint(help, "<control>Space</control> checks or unchecks selected item(s).");
    AddHelpHint(
        help, "<control>Home</control> key selects the first item, <control>End</control> selects the last one.");
    if (!listOptions.multiSelect)
        return;
    AddHelpHint(help, "<control>Click with Ctrl</control> switches items selection state.");
    AddHelpHint(
        help, "<control>Click with Shift</control> selects all items from the clicked one to the selected one.");
}
