/*
 * Finds style files in one folder, offers their names and reads the chosen one into a resource
 * table. A name is the file's name without its extension, and the built-in style joins the list
 * without needing a file. So a name from ChooseName may have no file: LoadFile then returns
 * nothing, and the caller can turn to LoadBuiltIn. The folder is searched anew on each call; no
 * list is kept between calls.
 */
#include "gui/style/MStyleFiles.h"

#include "core/MException.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/Translate.h"
#include "io/MStdFileStream.h"
#include "platform/os/MSystemShell.h"
#include "resources/LibraryResources.h"

#include <algorithm>

namespace {

constexpr const char* folderName = "MTexturedStyles";

MStringList FindStyleFiles(const MString& folder)
{
    return MFile::DirectoryExists(folder) ? MFile::FindFiles(folder, { .filters = { { "", "mrf" } } }) : MStringList();
}

// The result points into the list and is valid only while that lives unchanged.
const MString* FindName(const MStringList& names, const MString& wanted)
{
    for (const MString& name : names)
        if (name.EqualsNoCase(wanted))
            return &name;
    return nullptr;
}

} // namespace

MString MStyleFiles::GetFolder() const
{
    if (!folder.IsEmpty())
        return folder;
    const MString own = JoinPath(MFile::GetSystemPath(MFile::UserData), folderName);
    return MFile::DirectoryExists(own) ? own : JoinPath(MFile::GetSystemPath(MFile::Data), folderName);
}

MStringList MStyleFiles::GetNames() const
{
    MStringList names;
    for (const MString& file : FindStyleFiles(GetFolder()))
        names.Add(MFilePath::StripExtension(file));
    // After this the list is never empty, which ChooseName relies on for names[0]. A file whose
    // name differs only in case also keeps the built-in name out.
    if (!FindName(names, builtInName))
        names.Add(builtInName);
    std::sort(names.begin(), names.end(),
        [](const MString& a, const MString& b) { return MString::CompareNoCase(a, b) < 0; });
    return names;
}

MString MStyleFiles::ChooseName(const MString& wanted) const
{
    const MStringList names = GetNames();
    // The result has the spelling of the list, which LoadFile compares with: a wanted "dark" finds
    // Dark.mrf as "Dark".
    for (const MString& candidate : { wanted, MString("Default") })
        if (const MString* name = FindName(names, candidate))
            return *name;
    return names[0];
}

std::optional<MResourceTable> MStyleFiles::LoadFile(const MString& name) const
{
    const MString path = GetFolder();
    for (const MString& file : FindStyleFiles(path))
        if (MFilePath::StripExtension(file) == name) {
            MStdFileStream stream(JoinPath(path, file), MFileMode::Read);
            return LoadFromStream(stream);
        }
    return std::nullopt;
}

MResourceTable MStyleFiles::LoadBuiltIn()
{
    return LoadStyleResource(LoadLibraryResources(), MString(MSystemShell::GetLibraryPath()));
}

MResourceTable MStyleFiles::LoadStyleResource(const MResourceTable& library, const MString& libraryPath)
{
    try {
        return LoadResourcePackage(library.Get("mstyle"));
    } catch (const MException&) {
        // Missing or damaged: a file may stand in for it.
    }
    for (const MString& place : { ExtractFilePath(libraryPath), MFile::GetCurrentDirectory() })
        if (const MString path = JoinPath(place, "mstyle.mrf"); MFile::Exists(path)) {
            // The first file that exists decides: when reading it raises, the exception goes to
            // the caller and the other place isn't tried.
            MStdFileStream file(path, MFileMode::Read);
            return LoadFromStream(file);
        }
    throw MException(Translate("No style definition has been found."));
}

MResourceTable MStyleFiles::LoadFromStream(MStream& stream)
{
    return LoadResourcePackage(stream);
}
