#include "gui/lists/MTreeControl.h"

#include "io/xml/MXMLElement.h"

void MTreeControl::LoadFromXml(const MXMLElement& element)
{
    MTreeView::LoadFromXml(element);
    MTreeControlItem& newRoot = ResetRoot();
    if (const MXMLElement* described = element.FindSubItem("item"))
        SetCurrentItem(newRoot.LoadFromXml(*described));
    Actualise();
}
