#include "gui/dialogs/files/MFileListBoxItem.h"

#include "core/files/MFilePath.h"
#include "gui/dialogs/files/GetFileIcon.h"

MContentData MFileListBoxItem::GetContent(bool) const
{
    if (!icon) {
        MBitmap fetched = iconSize > 0 ? GetFileIcon(JoinPath(folder, fileName), iconSize) : MBitmap();
        if (!fetched.IsEmpty())
            icon = std::move(fetched);
        else
            icon = isFolder ? MImageSource(MStdIcon::Directory) : MImageSource();
    }
    MContentData content = MContentData::FromItemText(displayText);
    content.SetImage(*icon);
    return content;
}
