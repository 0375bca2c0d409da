/*
 * Takes an item's check state and flags from its XML description and hands the content back,
 * leaving it to the caller to store.
 */
#include "gui/lists/MListItem.h"

#include "gui/window/MDescriptionReader.h"

MCheckBoxState MListItem::ReadCheckState(const MXMLElement& element)
{
    using enum MCheckBoxState;
    static constexpr MCheckBoxState states[] = { Off, On, Grayed, On }; // only the two lowest bits count
    // So 6 gives 6 & 3 = 2, which is Grayed, and 7 gives 3, which is On.
    return states[MDescriptionReader(element).Get("check", 0) & 3];
}

MContentData MListItem::ReadDescription(const MXMLElement& element)
{
    const MDescriptionReader reader(element);
    SetCheckState(ReadCheckState(element));
    reader.Read("hascheckbox", hasCheckBox);
    reader.Read("enabled", enabled);

    MContentData content;
    content.textAlignment = MTextFlags::Caption;
    content.alignment = MAlignment::Left;
    content.LoadFromXml(element);
    return content;
}
