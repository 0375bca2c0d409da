#pragma once

#include "gui/lists/MListItem.h"

// A file or folder in a file list.
class MFileListBoxItem : public MListItem {
public:
    MString GetText() const override { return fileName; }
    MContentData GetContent(bool current) const override;

    MString folder; // the folder that holds the entry
    MString fileName;
    MString displayText;
    bool isFolder = false;
    int iconSize = 0; // pixels; 0 for none

private:
    mutable std::optional<MImageSource> icon; // fetched when the row is first drawn
};
