#include "gui/dialogs/files/MFileListBoxItem.h"

#include "core/files/MFilePath.h"
#include "gui/dialogs/files/GetFileIcon.h"

MContentData MFileListBoxItem::GetContent(bool) const
{
    if (!icon)
        icon = iconSize > 0 ? GetRowIcon(JoinPath(folder, fileName), isFolder, iconSize) : MImageSource();
    MContentData content = MContentData::FromItemText(displayText);
    content.SetImage(*icon);
    return content;
}
