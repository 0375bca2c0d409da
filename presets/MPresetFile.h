#pragma once

#include "core/threads/MLock.h"
#include "platform/os/MFileSystem.h"
#include "presets/MPresetFolder.h"

#include <functional>

// The file that holds all presets of one kind, which any thread, instance and program may use at any time.
//
// A missing or blank file is an empty library. Of a damaged one the complete presets are read, and it is kept with
// ".damaged" behind its name before it is first replaced. One that can't be opened raises, and is never written over.
class MPresetFile {
public:
    explicit MPresetFile(const MString& typeName);

    MString GetPath() const;

    // The present version of the library. The file is parsed only when it has changed since the last call.
    MPresetFolder Read();
    // Like Read, for callers that can't wait for another program: nothing when the file isn't available within a
    // moment.
    std::optional<MPresetFolder> TryRead();

    // The message for the user about a damaged file, once for each version of it.
    std::optional<MString> TakeDamageReport();

    // Change reads the file, runs the edit, compresses the presets and replaces the file, all under the file's lock, so
    // the edit must not ask the user. When anything raises, the old file stays. The edit names an element, and the
    // result is that element in the new file.
    using Edit = std::function<const MXMLElement&(MXMLElement& root)>;
    std::shared_ptr<const MXMLElement> Change(const Edit& edit);

private:
    void MigrateOlderFile();
    MPresetFolder ReadWithin(int timeout);
    // False for a damaged file.
    bool Parse(MXMLElement& parsed, MStream& bytes, const MFileVersion& parsedVersion);

    const MString rootName;

    MLock lock; // guards the fields below; never held while waiting for the file
    std::shared_ptr<const MXMLElement> root;
    std::optional<MFileVersion> version; // the file version that `root` was read from
    std::optional<MFileVersion> damagedVersion; // the last version that was found damaged
    std::optional<MString> damageReport;
};
