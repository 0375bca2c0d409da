#include "gui/style/MStyleFiles.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "io/MMemoryStream.h"
#include "io/MStdFileStream.h"
#include "resources/BuiltInPackage.h"

#include <algorithm>

namespace {

constexpr const char* folderName = "MTexturedStyles";

MResourceTable LoadPackage(const MData& package)
{
    MResourceTable resources;
    resources.Load(package);
    return resources;
}

MStringList FindStyleFiles(const MString& folder)
{
    return MFile::DirectoryExists(folder) ? MFile::FindFiles(folder, { .filters = { { "", "mrf" } } }) : MStringList();
}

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
    if (!FindName(names, builtInName))
        names.Add(builtInName);
    std::sort(names.begin(), names.end(),
        [](const MString& a, const MString& b) { return MString::CompareNoCase(a, b) < 0; });
    return names;
}

MString MStyleFiles::ChooseName(const MString& wanted) const
{
    const MStringList names = GetNames();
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
    return LoadPackage(LoadPackage(GetBuiltInPackage()).Get("mstyle"));
}

MResourceTable MStyleFiles::LoadFromStream(MStream& stream)
{
    MMemoryStream bytes;
    stream.CopyTo(bytes);
    return LoadPackage(bytes.GetData());
}
