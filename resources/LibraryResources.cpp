#include "resources/LibraryResources.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "io/MMemoryStream.h"
#include "io/MStdFileStream.h"
#include "platform/os/MSystemShell.h"
#include "resources/BuiltInPackage.h"

MResourceTable LoadLibraryResources()
{
    const MData builtIn = GetBuiltInPackage();
    return LoadLibraryResources(builtIn, builtIn.Size() > 0 ? MString() : MString(MSystemShell::GetLibraryPath()));
}

MResourceTable LoadLibraryResources(const MData& builtIn, const MString& libraryPath)
{
    if (builtIn.Size() > 0)
        return LoadResourcePackage(builtIn);
    const MString path = MFilePath::SetExtension(libraryPath, "mrf");
    if (!MFile::Exists(path))
        return {};
    MStdFileStream file(path, MFileMode::Read);
    return LoadResourcePackage(file);
}

MResourceTable LoadResourcePackage(const MData& package)
{
    MResourceTable resources;
    resources.Load(package);
    return resources;
}

MResourceTable LoadResourcePackage(MStream& stream)
{
    MMemoryStream bytes;
    stream.CopyTo(bytes);
    return LoadResourcePackage(bytes.GetData());
}
