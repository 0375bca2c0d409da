#include "gui/lists/MMenuItem.h"

#include "core/text/MFormat.h"
#include "gui/lists/MMenu.h"

MMenuItem::MMenuItem(MContentData content, Id id)
    : content(std::move(content))
    , id(id)
{
}

MMenuItem::~MMenuItem() = default;

std::unique_ptr<MMenuItem> MMenuItem::WithIcon(const MString& text, Icon icon, Id id)
{
    return WithBitmap(text, icon ? MImageSource(*icon) : MImageSource(), id);
}

std::unique_ptr<MMenuItem> MMenuItem::WithBitmap(const MString& text, MImageSource bitmap, Id id)
{
    auto item = std::make_unique<MMenuItem>(MContentData::FromStml(text), id);
    item->content.alignment = MAlignment::Left;
    item->image = std::move(bitmap);
    return item;
}

std::unique_ptr<MMenuItem> MMenuItem::WithDescription(
    const MString& title, const MString& description, Icon icon, Id id)
{
    return WithIcon(Format(u"<b>{0}</b><p>{1}", title, description), icon, id);
}

std::unique_ptr<MMenuItem> MMenuItem::Separator()
{
    auto item = std::make_unique<MMenuItem>(MContentData(), 0); // its menu draws the line
    item->enabled = false;
    item->hasCheckBox = false;
    item->isSeparator = true;
    return item;
}

MMenuItem::Id MMenuItem::Choose()
{
    onChoose.Post({ .sender = this });
    return id;
}
