#include "gui/lists/MMenuItem.h"

#include "core/text/MFormat.h"
#include "gui/lists/MMenu.h"

namespace {

MString GetIconMarkup(MMenuItem::Icon icon)
{
    return icon ? Format(u"<img icon={0} align=center valign=center>", GetEnumName(*icon)) : MString();
}

// One table row that fills the item: the icon's cell, and the cell of the text.
std::unique_ptr<MMenuItem> CreateRow(const MString& icon, const MString& textCell, MImageSource image, MMenuItem::Id id)
{
    const MString markup = Format(u"<tr padding=0 cellspaces=7 height=100%>"
                                  u"<td valign=center width=MaxStdIconSizeX padding=0>{0}</td>{1}</tr>",
        icon, textCell);
    return std::make_unique<MMenuItem>(MContentData::FromStml(markup, std::move(image)), id);
}

MString GetTextCell(const MString& text)
{
    return Format(u"<td valign=center>{0}</td>", text);
}

} // namespace

MMenuItem::MMenuItem(MContentData content, Id id)
    : content(std::move(content))
    , id(id)
{
}

MMenuItem::~MMenuItem() = default;

std::unique_ptr<MMenuItem> MMenuItem::WithIcon(const MString& text, Icon icon, Id id)
{
    return CreateRow(GetIconMarkup(icon), GetTextCell(text), {}, id);
}

std::unique_ptr<MMenuItem> MMenuItem::WithBitmap(const MString& text, MImageSource bitmap, Id id)
{
    return CreateRow("<img number=0 align=center valign=center>", GetTextCell(text), std::move(bitmap), id);
}

std::unique_ptr<MMenuItem> MMenuItem::WithDescription(
    const MString& title, const MString& description, Icon icon, Id id)
{
    const MString cell = Format(u"<td valign=center autosize=1><p><b>{0}</b><p>{1}</td>", title, description);
    return CreateRow(GetIconMarkup(icon), cell, {}, id);
}

std::unique_ptr<MMenuItem> MMenuItem::Separator()
{
    auto item = std::make_unique<MMenuItem>(MContentData::FromStml("<hline color=text alpha=120 hspace=0>"), 0);
    item->content.alignment = MAlignment::Left; // and so in the middle of the row's height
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
