#include "gui/lists/MListBox.h"

#include "gui/window/MDescriptionReader.h"

void MListBox::LoadFromXml(const MXMLElement& element)
{
    MListControl::LoadFromXml(element);
    // Or the first item would be selected for want of another, before those have come that the description selects.
    const bool multiSelect = std::exchange(listOptions.multiSelect, false);
    for (const MXMLElement& child : element)
        if (child.GetName().EqualsNoCase("item"))
            AddNewItem(child);
    listOptions.multiSelect = multiSelect;
    SetCurrent(MDescriptionReader(element).Get("selected", -1));
    Actualise();
}
