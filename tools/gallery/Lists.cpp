#include "core/text/MFormat.h"
#include "gui/controls/MButton.h"
#include "gui/lists/MListBox.h"
#include "gui/lists/MMenu.h"
#include "gui/lists/MStringListBox.h"
#include "gui/lists/MTreeControl.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"

namespace {

// Shows what was chosen in its menu.
class MMenuButton : public MButton {
public:
    MMenuButton(MControl* parent, MString name)
        : MButton(parent, std::move(name), MString("Menu"))
    {
        menu.AddItem("Copy band", MStdIcon::ClipboardCopy, 1);
        menu.AddItem("Paste band", MStdIcon::ClipboardPaste, 2).enabled = false;
        menu.AddSeparator();
        AddPresets(menu.AddSubmenu("Presets", MStdIcon::Directory));
        AddOptions(menu.AddSubmenu("Options", MStdIcon::Process));
        menu.AddItem("Large controls", MStdIcon::CheckBoxOn, 3);
        menu.AddItem("Check for updates", {}, 4);
        menu.AddSeparator();
        menu.AddItem("Close", MStdIcon::Close, MMenuItem::noId);

        onClick.Connect(this, &MMenuButton::OnClick);
        menu.onClose.Connect(this, &MMenuButton::OnMenuClosed);
    }

private:
    static void AddPresets(MMenu& presets)
    {
        MMenu& voices = presets.AddSubmenu("Voices", MStdIcon::Directory);
        voices.AddItem(MMenuItem::WithDescription("Vocal air", "A wide shelf from 10 kHz", MStdIcon::Load, 10));
        voices.AddItem(MMenuItem::WithDescription("De-esser", "Dips 7 kHz while it is loud", {}, 11));
        for (const char* name : { "Drum bus glue", "Kick, less box", "Master, soft air" })
            presets.AddItem(name, {}, 20 + presets.GetItemCount());
    }

    static void AddOptions(MMenu& options)
    {
        options.listOptions.itemChecks = true;
        for (const char* name : { "Sonogram", "Peak hold", "Note names" })
            options.AddNewItem(MContentData::FromItemText(name), 30 + options.GetItemCount());
        options.SetItemCheck(1, MCheckBoxState::On);
    }

    void OnClick(const MOnClickParams&) { menu.ShowModeless(this); }
    void OnMenuClosed(const MOnNotifyParams&)
    {
        SetContentData(MContentData::FromText(Format(u"Chose {0}", int(menu.GetChosenId()))));
    }

    MMenu menu;
};

void AddPresetList(MLayout& row)
{
    auto& list = row.Add<MStringListBox>("PresetList");
    list.listOptions.multiSelect = true;
    list.listOptions.itemMovable = true;
    for (const char* name : { "Acoustic guitar", "Bass, tight", "Drum bus glue", "Kick, less box", "Master, soft air",
             "Piano, warm", "Snare crack", "Strings", "Vocal air", "Vocal presence" })
        list.AddNewItem(name);
    list.GetItem(5).enabled = false;
}

void AddCheckList(MLayout& row)
{
    auto& list = row.Add<MListBox>("Areas");
    list.listOptions.itemChecks = true;
    list.listOptions.itemHeight = MListOptions::ownHeights;
    for (const char* markup :
        { "<b>Bass</b>", "<b>Mids</b><left><s>Where most of a voice is, and of guitars</s>", "Presence", "Air" })
        list.AddNewItem(MContentData::FromStml(markup));
    list.SetItemCheck(0, MCheckBoxState::On);
    list.SetItemCheck(2, MCheckBoxState::Grayed);
}

void AddTree(MLayout& row, const char* name, MTreeOptions options)
{
    auto& tree = row.Add<MTreeControl>(name);
    tree.treeOptions = options;
    MTreeControlItem& root = tree.ResetRoot("Default");
    MTreeControlItem& drums = root.AddItem("Drums");
    drums.AddItem("Kicks");
    drums.AddItem("Snares");
    MTreeControlItem& guitars = root.AddItem("Guitars");
    guitars.AddItem("Acoustic");
    guitars.SetOpen(false);
    MTreeControlItem& voices = root.AddItem("Voices");
    voices.AddItem("Lead");
    voices.AddItem("Choir").enabled = false;
}

void AddLists(MGalleryWindow& gallery)
{
    MLayout& row = gallery.AddRow("List, tree, menu", 124);
    AddPresetList(row);
    AddCheckList(row);
    AddTree(row, "Folders", { .showRoot = false });
    AddTree(row, "CheckedFolders", { .itemChecks = true });
    MButton& button = row.Add<MMenuButton>("MenuButton");
    button.layout.ratio = { 60, 0 };
    button.layout.placement = MAlignment::LeftTop;
}

MMemoryDesktop::Spot At(const MRowsControl& control, int row)
{
    return { control, control.GetItemRectangle(row).Center() };
}

void PlayLists(MMemoryDesktop& desktop)
{
    auto& presets = desktop.Find<MListControl>("PresetList");
    desktop.Click(At(presets, 1));
    desktop.Click(At(presets, 2), { .shift = true });
    desktop.Drag(At(presets, 2), { 0, presets.GetItemRectangle(2).height });

    auto& areas = desktop.Find<MListControl>("Areas");
    desktop.Click(At(areas, 1));
    desktop.Press(MKey::Space);

    desktop.Click(At(desktop.Find<MTreeView>("Folders"), 2));
    auto& checked = desktop.Find<MTreeView>("CheckedFolders");
    desktop.DoubleClick(At(checked, 4));
    desktop.Press(MKey::Down);
    desktop.Press(MKey::Space);

    OpenGalleryMenus(desktop);
    desktop.Press(MKey::Enter);
    desktop.Wait(MClicks::closingTime);
}

} // namespace

void OpenGalleryMenus(MMemoryDesktop& desktop)
{
    desktop.Click(desktop.Find("MenuButton"));
    for (const MKey key : { MKey::Down, MKey::Down, MKey::Right, MKey::Right, MKey::Down })
        desktop.Press(key);
}

const MGalleryFamily listFamily = { AddLists, PlayLists };
