#pragma once

#include "core/files/MFileTypeFilter.h"
#include "gui/dialogs/files/AddActionButton.h"
#include "gui/dialogs/files/MFileListBoxItem.h"
#include "gui/lists/MListBoxT.h"

// The files of one folder, and after them its folders if that is asked for. Where the filters have only one extension,
// the rows don't show it.
class MFileListBox : public MListBoxT<MFileListBoxItem> {
public:
    struct Shows {
        bool folders = false;
        bool icons = true;
    };

    explicit MFileListBox(MControl* parent, MString name = {});
    MFileListBox(MControl* parent, MString name, Shows shows);

    // Shows a folder's files. Raises, and leaves the list empty, when there is no such folder.
    void ListDirectory(const MString& path, const MFileTypeFilters& newFilters = {});
    const MString& GetDirectory() const { return directory; }

    // Empty unless the current row is a file.
    MString GetSelectedFileName() const;
    MString GetSelectedPath() const;
    void SelectByName(const MString& fileName); // without notifying; does nothing when there is no such row

    void AddActionButtons(MLayout* row = nullptr, MActionButtons look = MActionButtons::Normal);
    // The commands. They ask the user first, and raise on failure.
    void RenameSelected(const MOnClickParams& = {});
    void DeleteSelected(const MOnClickParams& = {});

private:
    const Shows shows;
    MString directory;
    MFileTypeFilters filters;
    MControlRef renameButton, deleteButton;
};
