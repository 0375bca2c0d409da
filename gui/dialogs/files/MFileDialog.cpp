#include "gui/dialogs/files/MFileDialog.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/controls/MStatic.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/dialogs/files/FileNames.h"
#include "gui/edits/MEdit.h"
#include "gui/lists/MMenu.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "io/xml/MXMLElement.h"

std::optional<MString> MFileDialog::Choose(const Setup& setup)
{
    MFileDialog dialog(setup);
    if (RunDialog(dialog, setup.owner) != MModalValue::OK)
        return {};
    return dialog.GetFilePath();
}

MFileDialog::MFileDialog(const Setup& setup)
    : MWindow(setup.name, { .owner = setup.owner, .title = setup.title, .inTaskBar = true })
    , fileTypes(setup.types)
{
    const MRect workArea = (setup.owner != nullptr ? setup.owner : this)->GetTopLevel().GetWorkArea();
    SetSize({ workArea.width / 3, workArea.height / 3 });
    GetTopLevel().options.saveValues = true;
    GetTopLevel().options.saveOnlyOnOk = true;
    options.saveSubcontrolState = false;
    SetCaptionButtons({ .help = false });
    SetHelpText(Translate(
        "<p><name>File selection window</name> serves to select a file to save data to or load from. You can see a "
        "file selector in the middle of the window. File selector contains a directory tree you use to move across the "
        "file system. In many cases the range is limited to a subtree to maintain better organisation. Next to the "
        "tree you can see list of files present in selected directory. There is a splitter between both of them you "
        "can use to change size of both of the lists.</p>"));

    AddPathRow(setup.selector.withTree);
    selector = &AddClient<MFileSelector>("fileselector", setup.root, fileTypes, setup.selector);
    selector->GetTree().treeOptions.minimalVisibleRows = selector->GetList().listOptions.minimalVisibleRows
        = std::clamp(workArea.height / ScaleY(45), 4, 16); // fewer where the screen has no room for all
    selector->GetList().layout.minimalClientSize.width = 240; // beside the tree and its buttons, names would be cut
    selector->onDirectoryChange.Connect(this, &MFileDialog::OnPathChanged);
    selector->GetList().onSelectionChange.Connect(this, &MFileDialog::TakeSelectedFileName);
    selector->onFileClick.Connect(this, &MFileDialog::TakeSelectedFileName);
    selector->onFileActivate.Connect(this, &MFileDialog::OnFileActivated);

    custom = &AddLayout<MLayoutBottom>().Add<MPanel>("custom");
    if (!fileTypes.IsEmpty())
        AddFilterButton();
    if (setup.purpose == Purpose::Save)
        AddFileNameRow();
    MButton& ok = AddDialogButtons(*this,
        { { "ok", MButton::Kind::Process, MContentData::FromTextAndImage(Translate("Ok"), MStdIcon::OK) },
            { "cancel", MButton::Kind::Cancel } })
                      .first;
    ok.onClick.Connect(this, &MFileDialog::OnOk);

    if (!setup.folder.IsEmpty())
        selector->GoToFolder(setup.folder);
    OnPathChanged();
    (fileNameEdit != nullptr ? static_cast<MControl&>(*fileNameEdit) : selector->GetList()).SetFocus();
}

MFileDialog::~MFileDialog() = default;

void MFileDialog::AddPathRow(bool visible)
{
    pathEdit = &Add<MEdit>("path");
    CreateLabel(Translate("Path"), *pathEdit);
    pathEdit->layout.border.y = ScaleY(4);
    pathEdit->onEnter.Connect(this, &MFileDialog::OnPathEntered);
    pathEdit->SetHelpText(
        Translate("<name>Path</name> contains current path. Write a different one and press enter to get into it."));
    pathEdit->SetVisible(visible);
}

void MFileDialog::AddFilterButton()
{
    filterButton = &AddLayout<MLayoutBottom>().Add<MButton>("filter", Translate("Filter"));
    filterButton->SetEnabled(fileTypes.Count() > 1);
    filterButton->onClick.Connect(this, &MFileDialog::ShowFilterMenu);
    filterButton->SetHelpText(Translate("<name>Filter button</name> changes current filter, which modifies files shown "
                                        "in the file list. It may also define resulting file extension."));
    ApplyFileType();
}

void MFileDialog::AddFileNameRow()
{
    MLayout& row = AddLayout<MLayoutBottom>();
    row.Add<MStatic>("filenamelabel", Translate("Filename")).layout.ratio.x = 0;
    fileNameEdit = &row.Add<MEdit>("filename");
    fileNameEdit->layout.border = { ScaleX(4), ScaleY(4) };
    fileNameEdit->SetHelpText(
        Translate("<name>Filename</name> contains current filename to save data to. It is modified automatically when "
                  "you select an existing file or you can modify it manually."));
}

// ---- Folder

void MFileDialog::GoToFolder(const MString& path, Remembered remembered)
{
    if (!selector->GoToFolder(path))
        return MMessageDialogWindow::ShowError(Translate("Sorry, this directory is not accessible."), this);
    OnPathChanged();
    pathEdit->options.enableSaveState = remembered == Remembered::Wins;
}

void MFileDialog::OnPathEntered(const MOnNotifyParams&)
{
    GoToFolder(pathEdit->GetText());
}

void MFileDialog::OnPathChanged(const MOnNotifyParams&)
{
    pathEdit->SetText(GetSelectedPath());
}

// ---- Type

MString MFileDialog::GetFileTypeText(int index) const
{
    const MFileTypeFilter& type = fileTypes[index];
    const MString extensions = type.extensions.Join(";");
    return extensions.IsEmpty() ? type.description : Format("{0} ({1})", type.description, extensions);
}

MString MFileDialog::GetImpliedExtension() const
{
    return fileTypes.IsEmpty() ? MString() : MFileTypeFilters{ fileTypes[fileTypeIndex] }.GetOnlyExtension();
}

void MFileDialog::ApplyFileType()
{
    selector->SetFilters({ fileTypes[fileTypeIndex] });
    filterButton->SetContentData(MContentData::FromItemText(GetFileTypeText(fileTypeIndex)));
}

void MFileDialog::ShowFilterMenu(const MOnClickParams&)
{
    filterMenu = std::make_unique<MMenu>("FilterMenu");
    for (int i = 0; i < fileTypes.Count(); ++i)
        filterMenu->AddNewItem(MContentData::FromItemText(GetFileTypeText(i)), i);
    filterMenu->onClose.Connect(this, &MFileDialog::OnFilterMenuItem);
    filterMenu->ShowModeless(this);
}

void MFileDialog::OnFilterMenuItem(const MOnNotifyParams&)
{
    if (filterMenu->GetChosenId() < 0)
        return;
    fileTypeIndex = static_cast<int>(filterMenu->GetChosenId());
    ApplyFileType();
}

// ---- File

MString MFileDialog::GetFileName() const
{
    if (fileNameEdit == nullptr)
        return selector->GetSelectedFileName();
    MString typed = fileNameEdit->GetText();
    typed.Trim();
    const MString extension = GetImpliedExtension();
    return typed.IsEmpty() || extension.IsEmpty() ? typed : typed + "." + extension;
}

MString MFileDialog::GetFilePath() const
{
    return JoinPath(GetSelectedPath(), GetFileName());
}

void MFileDialog::SetFileName(const MString& fileName, Remembered remembered)
{
    selector->SelectByName(fileName);
    selector->options.enableSaveState = remembered == Remembered::Wins;
    ShowFileName(fileName);
}

void MFileDialog::ShowFileName(const MString& fileName)
{
    if (fileNameEdit == nullptr)
        return;
    const bool isImplied = MFilePath::GetExtension(fileName).EqualsNoCase(GetImpliedExtension());
    fileNameEdit->SetText(isImplied ? MFilePath::StripExtension(fileName) : fileName);
    fileNameEdit->SelectAll();
}

void MFileDialog::TakeSelectedFileName(const MOnNotifyParams&)
{
    if (const MString selected = selector->GetSelectedFileName(); !selected.IsEmpty())
        ShowFileName(selected);
}

void MFileDialog::OnFileActivated(const MOnNotifyParams&)
{
    TakeSelectedFileName();
    OnOk();
}

void MFileDialog::OnOk(const MOnClickParams&)
{
    const bool isSaving = fileNameEdit != nullptr;
    const bool isComplete = !GetSelectedPath().IsEmpty() && !GetFileName().IsEmpty();
    if (isComplete && isSaving)
        CheckFileName(GetFileName());
    if (const MString path = GetFilePath();
        !isComplete || MFile::DirectoryExists(path) || !(isSaving || MFile::Exists(path)))
        return MMessageDialogWindow::ShowInformation(Translate("You have to select a file."), this);
    if (isSaving && !MFile::IsDirectory(GetSelectedPath()))
        return MMessageDialogWindow::ShowError(Translate("Sorry, this directory is not accessible."), this);
    ConfirmOverwrite();
}

void MFileDialog::ConfirmOverwrite()
{
    const MControlRef self = this;
    const MString path = GetFilePath();
    const MString question = Format(Translate("Are you sure you want to overwrite the file \"{0}\"?"), path);
    if (fileNameEdit == nullptr || !MFile::Exists(path) || (MMessageDialogWindow::AskQuestion(question, this) && self))
        Close(MModalValue::OK);
}

// ---- What it remembers

bool MFileDialog::SaveState(MXMLElement& element) const
{
    MWindow::SaveState(element);
    selector->SaveState(element.GetOrAddSubItem("Selector"));
    custom->SaveState(element.GetOrAddSubItem("Custom"));
    if (fileTypes.Count() > 1)
        element.SetInt64Attribute("filterindex", fileTypeIndex);
    element.SetAttribute("Path", GetSelectedPath());
    element.SetAttribute("FileName", GetFileName());
    return true;
}

void MFileDialog::LoadState(const MXMLElement& element)
{
    MWindow::LoadState(element);
    const MString givenFolder = GetSelectedPath(), givenName = GetFileName();
    const bool restoresFile = selector->options.enableSaveState;
    if (const MXMLElement* stored = element.FindSubItem("Selector"); stored != nullptr && restoresFile)
        selector->LoadState(*stored);
    if (const MXMLElement* stored = element.FindSubItem("Custom"))
        custom->LoadState(*stored);
    if (const MString* index = element.FindAttribute("filterindex"); index != nullptr && fileTypes.Count() > 1) {
        fileTypeIndex = static_cast<int>(std::clamp<std::int64_t>(index->ToInteger(), 0, fileTypes.Count() - 1));
        ApplyFileType();
    }

    // A folder that has gone since is no error of the user's.
    const MString folder = pathEdit->options.enableSaveState ? element.GetAttribute("Path") : MString();
    if ((folder.IsEmpty() || !selector->GoToFolder(folder)) && !givenFolder.IsEmpty())
        selector->GoToFolder(givenFolder);
    OnPathChanged();
    if (const MString* name = element.FindAttribute("FileName"); name != nullptr && restoresFile)
        SetFileName(*name);
    else
        selector->SelectByName(givenName);
}
