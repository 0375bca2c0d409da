#include "gui/dialogs/files/GetFileIcon.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "gui/draw/ImageFiles.h"
#include "gui/window/NativeWindows.h"
#include "io/MStdFileStream.h"
#include "platform/os/MFileSystem.h"

namespace {

MBitmap FindFolderPicture(const MString& path)
{
    const int rootLength = std::max(GetVolumeRoot(path).Length(), 1);
    for (MString folder = path; folder.Length() >= rootLength; folder = ExtractFilePath(folder)) {
        const MString marker = JoinPath(folder, ".directoryicon");
        if (!MFile::Exists(marker))
            continue;
        MBitmap picture = MGuard("GetFileIcon", MBitmap(), [&] {
            MStdFileStream stream(marker, MFileMode::Read);
            return LoadFromPNG(stream);
        });
        if (!picture.IsEmpty() || folder.Length() == rootLength)
            return picture;
    }
    return {};
}

} // namespace

MBitmap GetFileIcon(const MString& path, int size)
{
    constexpr int smallestLargeIcon = 25;
    const bool isFolder = MFile::IsDirectory(path);
    MBitmap icon = isFolder ? FindFolderPicture(path) : MBitmap();
    if (icon.IsEmpty()) {
        const bool isDrive = path == GetVolumeRoot(path);
        icon = NativeWindows::GetFileIcon(isFolder || isDrive ? path + "/" : path, size >= smallestLargeIcon);
    }
    if (const int side = std::max(icon.GetWidth(), icon.GetHeight()); side > 0 && side != size) {
        const auto scale = [&](int extent) { return std::max(int(std::int64_t(extent) * size / side), 1); };
        icon.Resize({ scale(icon.GetWidth()), scale(icon.GetHeight()) });
    }
    return icon;
}

MImageSource GetRowIcon(const MString& path, bool isFolder, int size)
{
    MBitmap icon = MFileSystem::IsNetworkDrive(path.ToU16()) ? MBitmap() : GetFileIcon(path, size);
    if (!icon.IsEmpty())
        return icon;
    return isFolder ? MImageSource(MStdIcon::Directory) : MImageSource();
}
