#pragma once

#include "core/text/MStringList.h"
#include "gui/dialogs/files/AddActionButton.h"
#include "gui/dialogs/files/MDirectoryTreeDynamic.h"
#include "gui/lists/MTreeControlT.h"

class MMenu;

// The folders below a root, or with the empty root all drives. onSelectionChange says that the current path has
// changed.
class MDirectoryTreeControl : public MTreeControlT<MDirectoryTreeDynamic> {
public:
    struct Shows {
        bool files = false;
        bool icons = true;
    };

    explicit MDirectoryTreeControl(MControl* parent, MString name = {});
    MDirectoryTreeControl(MControl* parent, MString name, const MString& rootPath, Shows shows);
    ~MDirectoryTreeControl() override;

    MString GetRootPath() const { return GetRoot()->GetPath(); }
    void SetRootPath(const MString& path, MNotify notify = MNotify::No);
    MString GetCurrentPath() const;

    // A path begins at the root, and is followed as far as its folders exist. With Match::Whole, FindItemByPath gives
    // null when that isn't to the end.
    enum class Match { Whole, Closest };
    MDirectoryTreeDynamic* FindItemByPath(const MString& path, Match match) const;
    void SelectPath(const MString& path, MNotify notify = MNotify::No);

    // Adds the buttons for the commands below. A tree of all drives also gets buttons for the user's folders and
    // drives.
    void AddActionButtons(MLayout* row = nullptr, MActionButtons look = MActionButtons::Normal);
    // The commands. They ask the user first, and raise on failure. The root, the drives and folders like "Documents"
    // can't be renamed or deleted.
    void CreateFolder(const MOnClickParams& = {});
    void RenameFolder(const MOnClickParams& = {});
    void DeleteFolder(const MOnClickParams& = {});
    void ShowDriveMenu(const MOnClickParams& = {});

private:
    bool CanCreate() const;
    bool CanChange();
    void EnableButtons();
    void Reread(const MString& folder, const MString& childToSelect);

    void OnSelectionChange(const MOnNotifyParams&) { EnableButtons(); }
    void OnItemOpen(const MOnItemParams<MTreeItem*>& params);
    void OnSpecialFolderButton(const MOnClickParams& click);
    void OnDriveMenuItem(const MOnNotifyParams&);

    const Shows shows;
    MControlRef createButton, renameButton, deleteButton;
    MStringList drives;
    MStringList ownFolders; // found once, which takes a while
    std::unique_ptr<MMenu> driveMenu;
};
