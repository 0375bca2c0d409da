#include "engine/BandPoint.h"

#include "engine/BandWidth.h"
#include "values/StoreEnumName.h"

#include <algorithm>

// Always written. Without it, the band keeps its place.
static void StoreCoordinate(const MXMLDocument& document, const char* name, double& value, double low, double high)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving())
        element.SetDoubleAttribute(name, value);
    else
        value = std::clamp(element.GetAttribute(name).ToDouble(value), low, high);
}

// Documents hold the real Q. Those of others, without one, mean the widest.
static void StoreWidth(const MXMLDocument& document, double& width)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving())
        element.SetAttribute("q", MString::FromFloat64(GetQFromWidth(width), 6));
    else
        width = GetWidthFromQ(element.GetAttribute("q", "0").ToDouble(GetQFromWidth(width)));
}

static void StoreHarmonics(const MXMLDocument& document, BandPoint::Harmonics& harmonics)
{
    document.StoreInRange("Harmonics.Depth", harmonics.depth, 0, -1, 1);
    document.StoreInRange("Harmonics.MaxCount", harmonics.maximalCount, harmonics.limit, 1, harmonics.limit);
    document.StoreInRange("Harmonics.Semitones", harmonics.semitones, 12, 1, 48);
    document.StoreUnlessDefault("Harmonics.Linear", harmonics.isLinear, false);

    if (document.IsLoading() && !document.GetElement().HasSubItem("Harmonics"))
        return;
    std::array<std::int8_t, BandPoint::Harmonics::limit> switches;
    std::copy(harmonics.areOn.begin(), harmonics.areOn.end(), switches.begin());
    document.GetSubItem("Harmonics").StoreByteValueArray("Item", 0, switches, 1);
    std::copy(switches.begin(), switches.end(), harmonics.areOn.begin());
}

static void StoreDetectorFilters(const MXMLDocument& document, BandPoint::DetectorFilters& filters)
{
    constexpr double lowest = BandPoint::lowestFrequency, highest = BandPoint::highestFrequency;
    constexpr double defaultWidth = BandPoint::defaultWidth;
    document.StoreUnlessDefault("Dynamics.BandPassEnabled", filters.isEnabled, false);
    document.StoreInRange("Dynamics.HighPass", filters.highPass, lowest, lowest, highest);
    document.StoreInRange("Dynamics.HighPassQ", filters.highPassWidth, defaultWidth, 0, 1);
    document.StoreInRange("Dynamics.LowPass", filters.lowPass, highest, lowest, highest);
    document.StoreInRange("Dynamics.LowPassQ", filters.lowPassWidth, defaultWidth, 0, 1);
}

static void StoreGainShape(const MXMLDocument& document, BandPoint::GainShape& shape)
{
    document.StoreUnlessDefault("Dynamics.GainShapeEnabled", shape.isEnabled, false);
    document.StoreInRange("Dynamics.GainShapeShift", shape.shift, 0, -1, 1);
    document.StoreInRange("Dynamics.GainShapeScale", shape.scale, 1, 0, 4);
    shape.curve.Store(document.GetSubItem("DynamicGainShape"));
    if (shape.curve.points.empty())
        shape.curve.AddEndPoints(0, 1);
}

static void StoreDynamics(const MXMLDocument& document, BandPoint::Dynamics& dynamics)
{
    document.StoreUnlessDefault("Dynamics.Enabled", dynamics.isEnabled, true);
    document.StoreInRange("Dynamics.Depth", dynamics.depth, 0, -BandPoint::maximalGain, BandPoint::maximalGain);
    document.StoreInRange("Dynamics.Attack", dynamics.attack, 0, 0, 1);
    document.StoreInRange("Dynamics.Release", dynamics.release, 0, 0, 10);
    document.StoreInRange("Dynamics.Threshold", dynamics.threshold, 0, 0, 1);
    document.StoreInRange("Dynamics.LevelGain", dynamics.levelGain, 0, -24, 24);
    document.StoreInRange("Dynamics.LinkChannels", dynamics.linkChannels, 1, 0, 1);
    StoreEnumName(document, "Dynamics.Mode", dynamics.mode, MDynamicBandEqMode::FilteredCompensated);
    // Only documents of others lack the shape, and mean the simplest one.
    StoreEnumName(document, "Dynamics.Shape", dynamics.shape, MDynamicBandEqShape::Linear);
    document.StoreUnlessDefault("Dynamics.SideChain", dynamics.usesSideChain, false);
    StoreDetectorFilters(document, dynamics.filters);
    StoreGainShape(document, dynamics.gainShape);
}

void BandPoint::Store(const MXMLDocument& document)
{
    StoreCoordinate(document, "x", frequency, lowestFrequency, highestFrequency);
    StoreCoordinate(document, "y", gain, -maximalGain, maximalGain);
    document.StoreUnlessDefault("enabled", isEnabled, true);
    StoreWidth(document, width);
    StoreEnumName(document, "type", type, type);
    document.StoreInRange("Order", order, 5, 0, maximalOrder);
    document.StoreUnlessDefault("L", isLeft, true);
    document.StoreUnlessDefault("R", isRight, true);
    StoreHarmonics(document, harmonics);
    StoreDynamics(document, dynamics);
}
