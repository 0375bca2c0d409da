#include "gui/values/MRotator.h"

#include "gui/controls/WriteControlHelp.h"

MRotator::MRotator(MControl* parent, MString name, MValueHandle value)
    : MDraggableValue(parent, std::move(name), MControlType::Rotator, std::move(value))
{
    layout.ratio = {};
    content.textAlignment = MTextFlags::Center | MTextFlags::Bottom | MTextFlags::SingleLine; // clear of the pointer
}

void MRotator::WriteHelp(MXMLElement& help) const
{
    MDraggableValue::WriteHelp(help);
    WriteControlHelp(help, "Knob", "Knob is an alternative to trackers, which simulates physical knobs.");
    AddHints(help);
}
