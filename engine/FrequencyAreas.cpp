#include "engine/FrequencyAreas.h"

#include "engine/BandPoint.h"
#include "io/xml/MXMLDocument.h"

static void StoreFrequency(const MXMLDocument& document, double& frequency)
{
    document.StoreInRange("value", frequency, 2, BandPoint::lowestFrequency, BandPoint::highestFrequency);
}

static void StoreColor(const MXMLDocument& document, std::uint32_t& color)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving()) {
        element.SetAttribute("Color", MString::FromUInt64(color, 16, 8, '0').ToUpper());
        return;
    }
    const MString text = element.GetAttribute("Color");
    const auto value = static_cast<std::uint32_t>(text.ToInteger(16));
    color = text.Length() == 8 ? value : value << 8 | 0xFF;
}

void FrequencyArea::Store(const MXMLDocument& document)
{
    StoreFrequency(document.GetSubItem("Min"), lowest);
    StoreFrequency(document.GetSubItem("Max"), highest);
    StoreColor(document, color);
    document.Store("Enabled", isEnabled, true);
    document.Store("Row", row, row);
    document.Store("Height", height, height);
    document.Store("Name", name, name);
}

void FrequencyAreas::Store(const MXMLDocument& document)
{
    document.StoreList("Item", items);
    document.StoreInRange("RowHeight", rowHeight, 20, 2, 64);
    document.StoreUnlessDefault("FromTop", startsOnTop, false);
    document.StoreUnlessDefault("InvertRows", invertsRows, false);
    document.StoreUnlessDefault("MaximizeRows", maximizesRows, false);
    document.StoreInRange("Alpha", opacity, 0.5, 0, 1);
}
