#pragma once

#include "gui/lists/MTreeControlT.h"
#include "presets/MPresetFolder.h"

// The row of one folder, with those of the folders in it.
class MPresetFolderItem : public MTreeItem {
public:
    explicit MPresetFolderItem(MPresetFolder folder);

    MContentData GetContent(bool current) const override;
    MString GetText() const override { return folder.GetName(); }
    // Finds the item of a folder element among this item and its descendants; null when there is none.
    MPresetFolderItem* FindById(const MXMLElement* element);

    const MPresetFolder folder;
};

// The folders of one version of a library.
class MPresetFolderTree : public MTreeControlT<MPresetFolderItem> {
public:
    MPresetFolderTree(MControl* parent, MString name, const MPresetFolder& library);

    const MPresetFolder& GetLibrary() const { return GetRoot()->folder; }
    // Shows another version of the library. Folders that still exist stay closed or selected; if the selected one is
    // gone, its nearest ancestor is selected.
    void ShowLibrary(const MPresetFolder& library);

    const MPresetFolder& GetCurrentFolder() const;
    // Selects a folder, of any version of the library, and scrolls it into view, without notifying.
    void SetCurrentFolder(const MPresetFolder& folder);
};
