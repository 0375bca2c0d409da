#include "editors/presets/MPresetWindow.h"

#include "core/text/Translate.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "editors/presets/MPresetFolderTree.h"
#include "editors/presets/MPresetList.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MSplitter.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "presets/MPresetCommands.h"

namespace {

// Across the whole pane: the scroll bar ends above it.
MLayout& AddButtonRow(MControl& pane)
{
    MPanel& strip = pane.AddLayout<MLayoutBottom>().Add<MPanel>("buttons");
    pane.MoveLayoutToFront(*pane.GetLayouts().back());
    strip.AddLayout<MLayoutOccupyBorder>(pane.ScaleX(3));
    return strip.AddLayout<MLayoutBottom>();
}

} // namespace

MPresetWindow::MPresetWindow(
    MControl& owner, MPresetSource source, MPresetPreview preview, const MPresetFolder& library)
    : MWindow(source.GetManager().kind.typeName + "presets",
        { .owner = &owner, .title = Translate("Presets"), .closeOnDeactivate = true })
    , source(std::move(source))
{
    SetHelpText(Translate("<name>Preset management window</name> provides management for your presets."));
    MSplitter& splitter = AddClient<MSplitter>("splitter");
    splitter.SetGridSize(2, 1);
    AddFolderTree(splitter, library);
    AddPresetList(splitter, std::move(preview));
    splitter.SetCell(0, 0, folderTree);
    splitter.SetCell(1, 0, presetList);
    AddCloseButton(*this);
    presetList->SetFocus();
    ShowCurrentPreset();
}

void MPresetWindow::AddFolderTree(MControl& parent, const MPresetFolder& library)
{
    folderTree = &parent.Add<MPresetFolderTree>("tree", library);
    folderTree->SetCaption(Translate("Folders"), MCaptionType::Small);
    folderTree->SetHelpText(
        Translate("<name>Folders tree</name> lets you organize your presets into any number of folders. Use the "
                  "buttons in the bottom to create, rename or delete subfolders."));
    On(*this, folderTree->onSelectionChange, [this] { RefreshPresetList(); });

    const auto change = [this](auto command) { return [this, command] { ChangeFolder(command); }; };
    MLayout& row = AddButtonRow(*folderTree);
    AddButton(row, "add", "Add", MStdIcon::Add, change(&MPresetCommands::NewFolder));
    subfolderButtons = { &AddButton(row, "rename", "Rename", MStdIcon::Process, change(&MPresetCommands::RenameFolder)),
        &AddButton(row, "delete", "Delete", MStdIcon::Delete, change(&MPresetCommands::DeleteFolder)) };
    AddButton(row, "export", "Export", MStdIcon::Save, [this] { OnExportFolder(); });
    AddButton(row, "import", "Import", MStdIcon::Load, change(&MPresetCommands::ImportPresetDirectory));
}

void MPresetWindow::AddPresetList(MControl& parent, MPresetPreview preview)
{
    presetList = &parent.Add<MPresetList>("listbox", std::move(preview));
    presetList->SetCaption(Translate("Presets"), MCaptionType::Small);
    presetList->SetHelpText(
        Translate("<name>Presets list</name> contains all presets available in selected folder. "
                  "<control>Double-click</control> or a preset or use <control>Load</control> button to load a preset. "
                  "Use buttons in the bottom of the list to perform additional changes."));
    presetList->layout.minimalClientSize = { 150, 300 };
    On(*this, presetList->onDoubleClick, [this] { OnLoad(); });
    On(*this, presetList->onEnter, [this] { OnLoad(); });

    MLayout& row = AddButtonRow(*presetList);
    presetButtons.push_back(&AddButton(row, "load", "Load", MStdIcon::Load, [this] { OnLoad(); }));
    AddButton(row, "add", "Add", MStdIcon::Add, [this] { OnAdd(); });
    presetButtons.push_back(&AddButton(row, "replace", "Replace", MStdIcon::Process, [this] { OnReplace(); }));
    presetButtons.push_back(&AddButton(row, "delete", "Delete", MStdIcon::Delete, [this] { OnDelete(); }));
}

MButton& MPresetWindow::AddButton(
    MLayout& row, const char* name, const char* text, MStdIcon icon, std::function<void()> command)
{
    MButton& button = row.Add<MButton>(name, MContentData::FromTextAndImage(Translate(text), icon));
    button.options.tabStop = false;
    On(*this, button.onClick, std::move(command));
    return button;
}

void MPresetWindow::LoadState(const MXMLElement& element)
{
    // The list can find its stored row only once it shows the stored folder.
    MWindow::LoadState(element);
    RefreshPresetList();
    MWindow::LoadState(element);
    ShowCurrentPreset();
}

void MPresetWindow::ShowCurrentPreset()
{
    const std::vector<MPreset> presets = folderTree->GetLibrary().CollectPresets();
    const int index = source.GetManager().currentIndex;
    const MPreset* current = index >= 0 && index < std::ssize(presets) ? &presets[index] : nullptr;
    if (current)
        folderTree->SetCurrentFolder(current->GetFolder());
    RefreshPresetList();
    if (current)
        presetList->SetCurrentPreset(*current);
}

void MPresetWindow::RefreshPresetList()
{
    const MPresetFolder& folder = folderTree->GetCurrentFolder();
    presetList->ShowFolder(folder);
    for (MButton* button : subfolderButtons)
        button->SetEnabled(folder.GetParent().has_value());
    for (MButton* button : presetButtons)
        button->SetEnabled(presetList->GetItemCount() > 0);
}

void MPresetWindow::ShowLibraryAnew()
{
    const std::optional<MPreset> selected = presetList->GetCurrentPreset();
    if (const std::optional<MPresetFolder> library = source.GetManager().library.TryRead())
        folderTree->ShowLibrary(*library);
    RefreshPresetList();
    if (selected)
        presetList->SetCurrentPreset(*selected);
}

bool MPresetWindow::Run(const std::function<void(MPresetCommands&)>& command)
{
    const MControlRef self = this;
    MPresetDialogWindows::RunCommand(*this, source, command);
    if (!self || !GetTopLevel().IsOpen())
        return false;
    ShowLibraryAnew();
    return true;
}

void MPresetWindow::ChangeFolder(std::optional<MPresetFolder> (MPresetCommands::*command)(const MPresetFolder&))
{
    const MPresetFolder folder = folderTree->GetCurrentFolder();
    const MControlRef self = this;
    Run([&](MPresetCommands& commands) {
        const std::optional<MPresetFolder> toSelect = (commands.*command)(folder);
        if (!self || !toSelect)
            return;
        folderTree->ShowLibrary(toSelect->GetRoot());
        folderTree->SetCurrentFolder(*toSelect);
    });
}

void MPresetWindow::OnExportFolder()
{
    const MPresetFolder folder = folderTree->GetCurrentFolder();
    Run([&](MPresetCommands& commands) { commands.ExportPresetDirectory(folder); });
}

void MPresetWindow::OnLoad()
{
    if (const std::optional<MPreset> preset = presetList->GetCurrentPreset())
        Run([&](MPresetCommands& commands) { commands.Load(*preset); });
}

void MPresetWindow::OnAdd()
{
    const MPresetFolder folder = folderTree->GetCurrentFolder();
    bool isAdded = false;
    if (Run([&](MPresetCommands& commands) { isAdded = commands.Add(folder).has_value(); }) && isAdded)
        Close(MModalValue::Cancel);
}

void MPresetWindow::OnReplace()
{
    const std::optional<MPreset> preset = presetList->GetCurrentPreset();
    bool isReplaced = false;
    if (preset && Run([&](MPresetCommands& commands) { isReplaced = commands.Replace(*preset).has_value(); })
        && isReplaced)
        Close(MModalValue::Cancel);
}

void MPresetWindow::OnDelete()
{
    if (const std::optional<MPreset> preset = presetList->GetCurrentPreset())
        Run([&](MPresetCommands& commands) { commands.Delete(*preset); });
}
