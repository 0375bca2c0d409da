#include "adapter/control/MMultiParameterLink.h"

#include "core/RoundHalfUp.h"
#include "io/xml/MXMLDocument.h"

#include <algorithm>
#include <bit>

using Link = MMultiParameterLink;
using Setting = Link::MappingSetting;

constinit const Setting Link::valueSetting(MField<&MValueMapping::value>(),
    { .storedName = "Value",
        .label = "Value",
        .hostName = "Value",
        .defaultValue = 0.5,
        .text = &PercentTextCallback,
        .help = "<name>Value</name> defines center value of the modulation." });

constinit const Setting Link::maxValueSetting(MField<&MValueMapping::maxValue>(),
    { .storedName = "MaxValue",
        .label = "Maximal value",
        .hostName = "MaxValue",
        .defaultValue = 0.5,
        .text = &PercentTextCallback,
        .missing = 1,
        .help = "<name>Maximal value</name> defines limit when <reference>interval mode</reference> is being used." });

constinit const Setting Link::rangeSetting(MField<&MValueMapping::range>(),
    { .storedName = "Range",
        .label = "Depth",
        .hostName = "Range",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Depth</name> defines modulation range, size of the interval from which the values are used. "
                "Higher depth causes higher modulation and more audible effect." });

constinit const Setting Link::rangeModeSetting(MField<&MValueMapping::mode>(),
    { .storedName = "FullRange",
        .label = "Range mode",
        .storedText = &RangeModeNumberCallback,
        .written = MSetting::Written::Always,
        .help = rangeModeHelp });

constinit const Setting Link::invertSetting(MField<&MValueMapping::isInverted>(),
    { .storedName = "Invert",
        .label = "Invert",
        .help = "<name>Invert</name> checkbox inverts the modulator shape, so minimum becomes maximum etc." });

constinit const MSettingOf<Link> Link::firstRangeSetting(MField<&Link::usesFirstRange>(),
    { .storedName = "UseFirstRange",
        .label = "Use first parameter's range",
        .help = "<name>Use first parameter's range</name> makes the parameter use the same range as the first "
                "parameter in the list. This is often useful if you want to control the range somehow and apply the "
                "range to multiple parameters." });

constinit const MSettingOf<Link> Link::shapeSetting(MField<&Link::usesShape>(), { .storedName = "ShapeEnabled" });

constinit const MSettingOf<Link> Link::interpolateSetting(MField<&Link::interpolates>(),
    { .storedName = "Interpolate",
        .label = "Interpolate values",
        .defaultValue = 1,
        .help
        = "<name>Interpolate values</name> controls if the parameter value will be interpolated between banks or if it "
          "will take the value from the nearest bank. For example, when bank 1 contains value 0% for the parameter and "
          "bank 2 contains 100% and you set the multiparameter to 30%, then when interpolation is enabled, 30% is "
          "selected for that parameter, when the interpolation is disabled, the nearest value, 0%, is selected." });

static constexpr const Setting* mappingSettings[] = { &Link::valueSetting, &Link::maxValueSetting, &Link::rangeSetting,
    &Link::rangeModeSetting, &Link::invertSetting };

MValueMapping MMultiParameterLink::GetNewMapping()
{
    MValueMapping mapping;
    ResetSettings(mappingSettings, mapping);
    return mapping;
}

static constexpr float newBank = 0.5f;

MMultiParameterLink::MMultiParameterLink()
{
    banks.fill(newBank);
    SetShape({});
}

void MMultiParameterLink::SetTarget(const MParameterTarget& newTarget, double position)
{
    if (target.IsNone()) {
        isEnabled = true;
        banks.fill(static_cast<float>(position));
    }
    target = newTarget;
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
    target.Store(document, isEnabled);
    StoreSettings(document, mappingSettings, mapping);
    firstRangeSetting.Store(document, *this);

    if (document.IsLoading() && !document.GetElement().HasSubItem("Shape"))
        return;
    shapeSetting.Store(document, *this);
    shape.Store(document.GetSubItem("Shape"));
    if (document.IsLoading())
        SetShape(shape);
}

void MMultiParameterLink::StoreBankValues(const MXMLDocument& document, int bankCount)
{
    static_assert(std::endian::native == std::endian::little, "documents hold the bytes of the floats");
    interpolateSetting.Store(document, *this);
    const int size = bankCount * static_cast<int>(sizeof(float));
    if (document.IsSaving())
        return document.GetElement().SetDataFromBuffer(banks.data(), size, false);
    auto loaded = banks; // damaged data changes none
    document.GetElement().GetDataToBuffer(loaded.data(), size, false);
    for (float& bank : loaded)
        bank = static_cast<float>(MRange::ClampPosition(bank));
    banks = loaded;
}

bool MMultiParameterLink::HasBanks() const
{
    return !interpolates || std::ranges::any_of(banks, [](float bank) { return bank != newBank; });
}

double MMultiParameterLink::MapThroughRange(double position, const MMultiParameterLink& first) const
{
    MValueMapping used = usesFirstRange ? first.mapping : mapping;
    used.isInverted = mapping.isInverted;
    // A smooth shape can swing beyond the points that it runs through. The target stays in its range.
    return used.MapValueRange(usesShape ? MRange::ClampPosition(shapeComputer.ComputeAt(position)) : position);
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
