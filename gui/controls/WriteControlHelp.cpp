#include "gui/controls/WriteControlHelp.h"

#include "core/text/Translate.h"
#include "io/xml/MXMLElement.h"

void WriteControlHelp(
    MXMLElement& help, const char* name, const char* description, std::initializer_list<const char*> hints)
{
    help.SetAttribute("controlname", Translate(name));
    help.SetAttribute("control", Translate(description));
    for (const char* hint : hints)
        AddHelpHint(help, hint);
}

void AddHelpHint(MXMLElement& help, const char* hint)
{
    help.AddSubItem("controlitem", Translate(hint));
}
