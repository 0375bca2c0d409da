#pragma once

#include "presets/MPresetFile.h"

// The operations on the presets and folders of one kind. Each operation happens as a whole, or raises and has changed
// nothing; what it returns belongs to the new version of the library.
//
// Presets and folders may come from an earlier version: they are looked for in the present one. An operation that would
// destroy a preset which that version didn't hold, because another instance has stored it meanwhile, raises instead.
class MPresetLibrary : public MPresetFile {
public:
    using MPresetFile::MPresetFile;

    // Finds an earlier preset or folder in the current version of the library; nothing when it is gone.
    std::optional<MPreset> Find(const MPreset& preset);
    std::optional<MPresetFolder> Find(const MPresetFolder& folder);
    // Like Find, but these raise when it is gone.
    MPreset Require(const MPreset& preset);
    MPresetFolder Require(const MPresetFolder& folder);

    // The contents are a plain element, with its name if it is to have one. Replacing keeps the old name.
    MPreset Add(const MPresetFolder& folder, const MXMLElement& contents);
    MPreset Replace(const MPreset& preset, const MXMLElement& contents);
    MPresetFolder Delete(const MPreset& preset); // returns the folder that held the preset

    // The root is neither renamed nor deleted.
    MPresetFolder AddFolder(const MPresetFolder& parent, const MString& name);
    MPresetFolder RenameFolder(const MPresetFolder& folder, const MString& name);
    MPresetFolder DeleteFolder(const MPresetFolder& folder); // returns its parent
    // Replaces everything in the folder by the contents of `source`.
    MPresetFolder ReplaceFolderContents(const MPresetFolder& folder, const MXMLElement& source);

    // Writes the file if it holds plain presets that can be compressed.
    void Compress();
};
