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
    AddDialogButtons(*this, { { "closebutton", MButton::Kind::Close } }, -1); // Enter loads the selected preset
    presetList->SetFocus();
    ShowCurrentPreset();

    MWeeklyExchange& exchange = this->source.GetManager().weeklyExchange;
    On(*this, exchange.onNews, [this] { ShowLibraryAnew(); });
    exchange.StartIfDue();
}

void MPresetWindow::AddFolderTree(MControl& parent, const MPresetFolder& library)
{
    folderTree = &parent.Add<MPresetFolderTree>("tree", library);
    folderTree->SetCaption(Translate("Folders"), MCaptionType::Small);
    folderTree->SetHelpText(Translate(
        "<name>Folders tree</name> lets you organize your presets into any number of "
        "folders. Use the buttons below to create, rename or delete subfolders. <reference>Export</reference> writes "
        "the selected folder into a file. <reference>Import</reference> replaces all that the selected folder holds by "
        "what is in a file, so add a new folder for it first."));
    On(*this, folderTree->onSelectionChange, [this] { RefreshPresetList(); });

    const auto change = [this](auto command) { return [this, command] { ChangeFolder(command); }; };
    MLayout& row = AddButtonRow(*folderTree);
    AddButton(row, "add", "Add", MStdIcon::Add, change(&MPresetCommands::NewFolder));
    const auto isSubfolder = [this] { return folderTree->GetCurrentFolder().GetParent().has_value(); };
    EnableIf(
        AddButton(row, "rename", "Rename", MStdIcon::Process, change(&MPresetCommands::RenameFolder)), isSubfolder);
    EnableIf(AddButton(row, "delete", "Delete", MStdIcon::Delete, change(&MPresetCommands::DeleteFolder)), isSubfolder);
    AddButton(row, "export", "Export", MStdIcon::Save, [this] { OnExportFolder(); });
    AddButton(row, "import", "Import", MStdIcon::Load, change(&MPresetCommands::ImportPresetDirectory));
}

void MPresetWindow::AddPresetList(MControl& parent, MPresetPreview preview)
{
    presetList = &parent.Add<MPresetList>("listbox", std::move(preview));
    presetList->SetCaption(Translate("Presets"), MCaptionType::Small);
    presetList->SetHelpText(
        Translate("<name>Presets list</name> contains all presets available in selected folder. "
                  "<control>Double-click</control> a preset or use the <control>Load</control> button to load it. Use "
                  "the buttons below the list to perform additional changes."));
    presetList->layout.minimalClientSize = { 150, 300 };
    On(*this, presetList->onDoubleClick, [this] { OnLoad(); });
    On(*this, presetList->onEnter, [this] {
        if (presetList->IsChosenByUser()) // one Enter too many after "Delete" mustn't load the neighbour
            OnLoad();
    });
    On(*this, presetList->onSelectionChange, [] {}); // the buttons below follow it

    MLayout& row = AddButtonRow(*presetList);
    const auto isSelected = [this] { return presetList->GetCurrentItem() != nullptr; };
    EnableIf(AddButton(row, "load", "Load", MStdIcon::Load, [this] { OnLoad(); }), isSelected);
    AddButton(row, "add", "Add", MStdIcon::Add, [this] { OnAdd(); });
    EnableIf(AddButton(row, "replace", "Replace", MStdIcon::Process, [this] { OnReplace(); }), isSelected);
    EnableIf(AddButton(row, "delete", "Delete", MStdIcon::Delete, [this] { OnDelete(); }), isSelected);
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
    MWindow::LoadState(element);
    ShowCurrentPreset();
}

void MPresetWindow::ShowCurrentPreset()
{
    const std::optional<MPreset> current = source.GetManager().FindCurrent(folderTree->GetLibrary());
    if (current)
        folderTree->SetCurrentFolder(current->GetFolder());
    RefreshPresetList();
    if (current)
        presetList->SetCurrentPreset(*current);
}

void MPresetWindow::RefreshPresetList()
{
    presetList->ShowFolder(folderTree->GetCurrentFolder());
}

void MPresetWindow::ShowLibraryAnew()
{
    if (const std::optional<MPresetFolder> library = source.GetManager().library.TryRead())
        folderTree->ShowLibrary(*library);
    RefreshPresetList();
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
    const std::optional<MPreset> preset = presetList->GetCurrentPreset();
    const MControlRef self = this;
    if (preset)
        Run([&](MPresetCommands& commands) {
            if (commands.Delete(*preset) && self)
                presetList->SelectBesideCurrent();
        });
}
