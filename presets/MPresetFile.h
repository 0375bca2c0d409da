#pragma once

#include "core/threads/MLock.h"
#include "platform/os/MFileSystem.h"
#include "presets/MPresetFolder.h"

#include <functional>

// The file that holds all presets of one kind, which any thread, instance and program may use at any time.
//
// Only a missing or blank file is an empty library. One that can't be read raises, and is never written over.
class MPresetFile {
public:
    explicit MPresetFile(const MString& typeName);

    MString GetPath() const;

    // What the file holds now. It is parsed only when it has changed since the last call.
    MPresetFolder Read();

    // Reads the file, has it changed, compresses it and replaces it, all under the file's lock, so the edit must not
    // ask the user. When anything raises, the old file stays. The edit names an element, and the result is that element
    // in the new file.
    using Edit = std::function<const MXMLElement&(MXMLElement& root)>;
    std::shared_ptr<const MXMLElement> Change(const Edit& edit);

private:
    void MigrateOlderFile();
    void Reread(const MString& path);

    const MString rootName;

    MLock lock; // of the two below; taken before the file's
    std::shared_ptr<const MXMLElement> root;
    std::optional<MFileVersion> version; // that the root was read from
};
