#include "gui/lists/MListBoxItem.h"

#include "gui/window/MDescriptionReader.h"

MListBoxItem::MListBoxItem(const MXMLElement& description)
    : content(ReadDescription(description))
{
    MDescriptionReader(description).Read("selected", selected);
}
