#include "core/SharedRandom.h"
#include "io/xml/MXMLElement.h"

// The order of the draws is fixed, so that the same seed gives the same settings.
void MXMLElement::RandomCrossover(MXMLElement& source, Crossover depth)
{
    if (SharedRandom::DrawSwitch())
        text = source.text;

    // A child that both have is kept with a chance of 1/8, replaced with 1/8, and otherwise mixed.
    for (MXMLElement& child : *this) {
        MXMLElement* counterpart = source.FindSubItem(child.name);
        if (!counterpart)
            continue;
        const int choice = SharedRandom::Draw() & 7;
        if (choice == 1)
            child = *counterpart;
        else if (choice > 1 && depth == Crossover::AllLevels)
            child.RandomCrossover(*counterpart);
        counterpart->Remove();
    }

    for (const MXMLElement& other : source)
        if (SharedRandom::DrawSwitch())
            AddSubItem(other.name, other.text).attributes = other.attributes;

    for (const MAttribute& attribute : source.attributes)
        if (SharedRandom::DrawSwitch())
            SetAttribute(attribute.name, attribute.value);
}
