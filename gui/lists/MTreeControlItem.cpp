#include "gui/lists/MTreeControlItem.h"

#include "gui/window/MDescriptionReader.h"

MTreeControlItem* MTreeControlItem::LoadFromXml(const MXMLElement& element)
{
    const MDescriptionReader reader(element);
    content = ReadDescription(element);
    SetOpen(reader.Get("open", IsOpen()));

    MTreeControlItem* marked = reader.Get("selected", false) ? this : nullptr;
    for (const MXMLElement& child : element)
        if (child.GetName().EqualsNoCase("item"))
            if (MTreeControlItem* markedInside = AddItem().LoadFromXml(child))
                marked = markedInside;
    return marked;
}
