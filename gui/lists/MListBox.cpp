#include "gui/lists/MListBox.h"

#include "gui/window/MDescriptionReader.h"

void MListBox::LoadFromXml(const MXMLElement& element)
{
    MListControl::LoadFromXml(element);
    // Multiple selection is off while loading, or the first item would be selected by default before those that the
    // description selects have been added.
    const bool multiSelect = std::exchange(listOptions.multiSelect, false);
    for (const MXMLElement& child : element)
        if (child.GetName().EqualsNoCase("item"))
            AddNewItem(child);
    listOptions.multiSelect = multiSelect;
    SetCurrent(MDescriptionReader(element).Get("selected", -1));
    Actualise();
}
