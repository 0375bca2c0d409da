#pragma once

#include "core/text/MStringList.h"
#include "io/MResourceTable.h"

#include <optional>

// The styles that the user can choose from: every ".mrf" file of the styles folder, and the built-in one unless a file
// has its name.
class MStyleFiles {
public:
    static constexpr const char* builtInName = "Default (light)";

    // The styles folder: the one that was set, else the user's own if it exists, else that of all users.
    MString GetFolder() const;
    void SetFolder(MString path) { folder = std::move(path); }

    // The names of all styles, sorted without regard to case.
    MStringList GetNames() const;
    // The style to use: the wanted one, else "Default", else the first. It is always one of GetNames, whatever a
    // settings file says.
    MString ChooseName(const MString& wanted) const;

    // Nothing when no file has that name.
    std::optional<MResourceTable> LoadFile(const MString& name) const;
    static MResourceTable LoadBuiltIn();
    // The library's resource "mstyle", or else "mstyle.mrf" beside the library or in the current directory.
    static MResourceTable LoadStyleResource(const MResourceTable& library, const MString& libraryPath);
    static MResourceTable LoadFromStream(MStream& stream);

private:
    MString folder;
};
