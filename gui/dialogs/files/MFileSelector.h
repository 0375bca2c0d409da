#pragma once

#include "gui/controls/MPanel.h"
#include "gui/dialogs/files/MDirectoryTreeControl.h"
#include "gui/dialogs/files/MFileListBox.h"

struct MFileSelectorOptions {
    enum class ListIcons { None, UnlessOneExtension, Always };

    bool withTree = true;
    bool captions = false;
    bool treeButtons = true;
    bool listButtons = true;
    bool treeIcons = true;
    ListIcons listIcons = ListIcons::UnlessOneExtension;
};

// A directory tree beside the files of its current folder. It posts onNotify when the user has chosen another folder or
// file.
class MFileSelector : public MPanel {
public:
    // Given a root folder, which is created if need be, the selector shows nothing outside it.
    explicit MFileSelector(MControl* parent, MString name = {}, const MString& root = {}, MFileTypeFilters filters = {},
        const MFileSelectorOptions& selectorOptions = {});

    MDirectoryTreeControl& GetTree() const { return *tree; }
    MFileListBox& GetList() const { return *list; }

    MString GetRootPath() const { return tree->GetRootPath(); }
    MString GetCurrentFolder() const { return tree->GetCurrentPath(); }
    MString GetSelectedFileName() const { return list->GetSelectedFileName(); }

    // These three don't post onNotify.
    void Refresh(const MString& nameToSelect = {});
    void SelectByName(const MString& fileName) { list->SelectByName(fileName); }
    void SetPath(const MString& pathFromRoot, const MString& nameToSelect = {});
    // Goes to a path as a user types it: a full one, or one from the root. False when there is no such folder to show.
    bool GoToFolder(const MString& typedPath);
    void SetFilters(MFileTypeFilters newFilters);

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    void LoadState(const MXMLElement& element) override;

    // These events are posted.
    MEvent<MOnNotifyParams> onDirectoryChange;
    MEvent<MOnNotifyParams> onFileClick; // also for a click on the current row
    MEvent<MOnNotifyParams> onFileActivate; // by a double click

private:
    void AddTree(MControl& holder, const MFileSelectorOptions& selectorOptions);
    void AddList(MControl& holder, const MFileSelectorOptions& selectorOptions);
    bool IsOnRow(const MOnClickParams& click) const;

    void OnTreeChanged(const MOnNotifyParams&);
    void OnListClick(const MOnClickParams& click);
    void OnListDoubleClick(const MOnClickParams& click);

    const MString limit; // the root that it was made with
    MFileTypeFilters filters;
    MDirectoryTreeControl* tree = nullptr;
    MFileListBox* list = nullptr;
};
