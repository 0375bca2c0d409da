#include "gui/controls/MButtonWithInfo.h"

#include "core/text/MFormat.h"

MButtonWithInfo::MButtonWithInfo(
    MControl* parent, MString name, const MString& caption, const MString& info, std::optional<MStdIcon> icon)
    : MButton(parent, std::move(name))
{
    const MString iconCell = icon ? Format("<img icon={0} align=center valign=center>", GetEnumName(*icon)) : MString();
    AssignContent(MContentData::FromStml(
        Format("<tr padding=0 cellspaces=0 height=100%><td valign=center width=MaxStdIconSizeX padding=3>{0}</td>"
               "<td valign=center autosize=1><p><b>{1}</b><p>{2}</td></tr>",
            iconCell, caption, info)));
}
