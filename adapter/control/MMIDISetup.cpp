#include "adapter/control/MMIDISetup.h"

#include "io/xml/MXMLDocument.h"

void MMIDISetup::Store(const MXMLDocument& document)
{
    document.StoreUnlessDefault("ControllersEnabled", controllersEnabled, false);
    document.StoreUnlessDefault("NoteControllersEnabled", noteControllersEnabled, false);

    const MXMLDocument child = document.GetSubItem("PreviousNextPresetController");
    child.StoreUnlessDefault("Enabled", presetSwitch.isEnabled, false);
    child.StoreInRange("Controller", presetSwitch.source, 0, 0, 131);
    child.StoreInRange("Channel", presetSwitch.channel, 0, 0, 16);
}
