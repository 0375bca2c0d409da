#pragma once

#include "gui/lists/MTreeControlT.h"
#include "presets/MPresetFolder.h"

// The row of one folder, with those of the folders in it.
class MPresetFolderItem : public MTreeItem {
public:
    explicit MPresetFolderItem(MPresetFolder folder);

    MContentData GetContent(bool current) const override;
    MString GetText() const override { return folder.GetName(); }
    // This item or one below it; null when the element is none of their folders.
    MPresetFolderItem* FindById(const MXMLElement* element);

    const MPresetFolder folder;
};

// The folders of one version of a library.
class MPresetFolderTree : public MTreeControlT<MPresetFolderItem> {
public:
    MPresetFolderTree(MControl* parent, MString name, const MPresetFolder& library);

    const MPresetFolder& GetLibrary() const { return GetRoot()->folder; }
    // Another version takes its place. Folders that are still there stay closed or selected; for a selected one that
    // has gone, the nearest one above it is.
    void ShowLibrary(const MPresetFolder& library);

    const MPresetFolder& GetCurrentFolder() const;
    // The folder may be of any version. It is brought into view, without a notification.
    void SetCurrentFolder(const MPresetFolder& folder);
};
