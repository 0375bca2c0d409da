#include "adapter/control/MMultiParameterLink.h"

#include "core/RoundHalfUp.h"
#include "io/xml/MXMLDocument.h"

#include <bit>

using Link = MMultiParameterLink;
using Setting = Link::MappingSetting;

constinit const Setting Link::valueSetting(MField<&MValueMapping::value>(),
    { .storedName = "Value", .hostName = "Value", .defaultValue = 0.5, .text = &PercentTextCallback });

constinit const Setting Link::maxValueSetting(MField<&MValueMapping::maxValue>(),
    { .storedName = "MaxValue",
        .hostName = "MaxValue",
        .defaultValue = 0.5,
        .text = &PercentTextCallback,
        .missing = 1 });

constinit const Setting Link::rangeSetting(MField<&MValueMapping::range>(),
    { .storedName = "Range", .hostName = "Range", .defaultValue = 1, .text = &PercentTextCallback });

constinit const Setting Link::rangeModeSetting(MField<&MValueMapping::mode>(),
    { .storedName = "FullRange", .storedText = &RangeModeNumberCallback, .written = MSetting::Written::Always });

constinit const Setting Link::invertSetting(MField<&MValueMapping::isInverted>(), { .storedName = "Invert" });

static constexpr const Setting* mappingSettings[] = { &Link::valueSetting, &Link::maxValueSetting, &Link::rangeSetting,
    &Link::rangeModeSetting, &Link::invertSetting };

MValueMapping MMultiParameterLink::GetNewMapping()
{
    MValueMapping mapping;
    ResetSettings(mappingSettings, mapping);
    return mapping;
}

MMultiParameterLink::MMultiParameterLink()
{
    banks.fill(0.5f);
    SetShape({});
}

void MMultiParameterLink::SetShape(const MEnvelope& newShape)
{
    shape = newShape;
    if (shape.points.empty())
        shape.AddEndPoints(0, 1);
    shapeComputer.Prepare(shape);
}

void MMultiParameterLink::Store(const MXMLDocument& document)
{
    document.StoreUnlessDefault("ParameterEnabled", isEnabled, true);
    document.Store("ParameterName", target.id);
    StoreSettings(document, mappingSettings, mapping);
    document.StoreUnlessDefault("UseFirstRange", usesFirstRange, false);

    if (document.IsLoading() && !document.GetElement().HasSubItem("Shape"))
        return;
    document.StoreUnlessDefault("ShapeEnabled", usesShape, false);
    shape.Store(document.GetSubItem("Shape"));
    if (document.IsLoading())
        SetShape(shape);
}

void MMultiParameterLink::StoreBankValues(const MXMLDocument& document, int bankCount)
{
    static_assert(std::endian::native == std::endian::little, "documents hold the bytes of the floats");
    document.StoreUnlessDefault("Interpolate", interpolates, true);
    const int size = bankCount * static_cast<int>(sizeof(float));
    if (document.IsSaving())
        return document.GetElement().SetDataFromBuffer(banks.data(), size, false);
    document.GetElement().GetDataToBuffer(banks.data(), size, false);
    for (float& bank : banks)
        bank = static_cast<float>(MRange::ClampPosition(bank));
}

double MMultiParameterLink::MapThroughRange(double position, const MMultiParameterLink& first) const
{
    MValueMapping used = usesFirstRange ? first.mapping : mapping;
    used.isInverted = mapping.isInverted;
    return used.MapValueRange(usesShape ? shapeComputer.ComputeAt(position) : position);
}

double MMultiParameterLink::MapThroughBanks(double position, int bankCount) const
{
    const double place = MRange::ClampPosition(position) * (bankCount - 1);
    if (!interpolates)
        return banks[static_cast<int>(RoundHalfUp(place))];
    const int before = std::min(static_cast<int>(place), bankCount - 2);
    const double share = place - before;
    return (1 - share) * banks[before] + share * banks[before + 1];
}
