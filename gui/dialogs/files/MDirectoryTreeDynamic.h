#pragma once

#include "gui/lists/MTreeItem.h"

// A folder or file in a directory tree. A folder is read when its children are first needed and forgets them when it
// is closed. The root's name is its whole path; the empty one holds the drives.
class MDirectoryTreeDynamic : public MTreeItem {
public:
    struct Options {
        bool withFiles = false;
        int iconSize = 0; // pixels; without icons, ".dirsettings" isn't read either
    };
    enum class Kind { Folder, File };

    MDirectoryTreeDynamic(MString name, Options options, Kind kind = Kind::Folder);

    MDirectoryTreeDynamic* GetParent() const { return static_cast<MDirectoryTreeDynamic*>(MTreeItem::GetParent()); }
    bool IsFile() const { return kind == Kind::File; }
    MString GetPath() const;
    MString GetRelativePath() const; // from the root
    // The child with exactly that name, or else one whose name differs only in case or accents.
    MDirectoryTreeDynamic* FindChild(const MString& wanted);
    void ForgetChildren();

    MString GetText() const override { return name; }
    MContentData GetContent(bool current) const override;
    void SetOpen(bool newOpen) override;
    bool IsEmpty() const override;
    bool AreChildrenLoaded() const override { return loaded; }

protected:
    void LoadChildren() override { ScanDirectory(); }

private:
    void ScanDirectory();
    bool HasNoSubfolders() const;
    MContentData MakeItemContent() const;

    const MString name;
    const Options options;
    const Kind kind;
    bool loaded = false;
    // Computed only when the row is drawn, since it takes disk access.
    mutable std::optional<bool> hasNoSubfolders;
    mutable std::unique_ptr<MContentData> content;
};
