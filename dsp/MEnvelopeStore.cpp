#include "core/DecimalRounding.h"
#include "dsp/MEnvelope.h"
#include "io/xml/MXMLDocument.h"
#include "values/descriptions/StoreEnumName.h"

#include <algorithm>

using Type = MEnvelopeGraphType;

// Clamps a loaded value; NaN becomes 0.
static double LimitLoaded(double value, double low, double high)
{
    return value == value ? std::clamp(value, low, high) : 0;
}

template <typename Enum>
static void StoreEnumNameUnlessDefault(const MXMLDocument& document, const MString& name, Enum& item, Enum defaultItem)
{
    if (document.IsSaving() && item == defaultItem)
        document.GetElement().RemoveAttribute(name);
    else
        StoreEnumName(document, name, item, defaultItem);
}

void MEnvelope::Point::Store(const MXMLDocument& document)
{
    MXMLElement& element = document.GetElement();
    document.StoreUnlessDefault("x", x, 0);
    document.StoreUnlessDefault("y", y, 0);
    document.StoreUnlessDefault("c", c, 0);
    document.StoreUnlessDefault("cx", cx, 0);
    if (document.IsLoading()) {
        c = LimitLoaded(c, -1, 1);
        cx = LimitLoaded(cx, -1, 1);
    }

    // Documents from before there were types know only straight and curved segments.
    StoreEnumNameUnlessDefault(document, "Type", type, c == 0 ? Type::Quartic : Type::Power);
    StoreEnumNameUnlessDefault(document, "SmoothingType", smoothingType, MEnvelopeSmoothingType::Tangents);

    if (document.IsSaving())
        element.SetInt64Attribute("Flags", flags);
    else if (const MString* found = element.FindAttribute("Flags"))
        flags = static_cast<std::uint8_t>(found->ToInteger());
    else
        flags = static_cast<std::uint8_t>(element.GetAttribute("fixed").ToInteger()) | OneSmoothing
            | EqualSmoothingExtent;

    document.StoreUnlessDefault("SmoothX1", smoothX1, 0);
    if (Has(OneSmoothing))
        smoothX2 = smoothX1;
    else
        document.StoreUnlessDefault("SmoothX2", smoothX2, 0);
    if (document.IsLoading()) {
        smoothX1 = LimitLoaded(smoothX1, 0, 1);
        smoothX2 = LimitLoaded(smoothX2, 0, 1);
    }
}

void MEnvelope::Store(const MXMLDocument& document)
{
    document.StoreUnlessDefault("DrawingMode", drawingMode, 0);
    document.StoreUnlessDefault("SnapToGridX", snapToGridX, 0);
    document.StoreUnlessDefault("SnapToGridY", snapToGridY, 0);
    document.StoreUnlessDefault("OverrideUnitsX", overrideUnitsX, 0);
    document.StoreUnlessDefault("OverrideUnitsY", overrideUnitsY, 0);
    if (storeRanges) {
        document.StoreUnlessDefault("MinX", minX, 0);
        document.StoreUnlessDefault("MinY", minY, 0);
        document.StoreUnlessDefault("MaxX", maxX, 1);
        document.StoreUnlessDefault("MaxY", maxY, 1);
    }
    document.StoreList("Point", points);
    if (document.IsSaving())
        return;
    // The end points go back to the very ends of the range. Rounded inwards, they would let another point pass them,
    // which the next load would drop.
    for (const double end : { minX, maxX })
        for (Point& point : points)
            if (point.x == RoundToDigits(end, MXMLElement::storedDigits))
                point.x = end;
    ClampPoints();
}
