#include "engine/FrequencyAreas.h"

#include "engine/BandPoint.h"
#include "io/xml/MXMLDocument.h"
#include "values/descriptions/TextCallbacks.h"

static constexpr MSetting DescribeAreaEdge(const char* name)
{
    return { .storedName = name,
        .label = name,
        .range = { BandPoint::lowestFrequency, BandPoint::highestFrequency },
        .defaultValue = 2,
        .text = &LogFrequencyTextCallback };
}

constinit const MSettingOf<FrequencyArea> FrequencyArea::lowestSetting(
    MField<&FrequencyArea::lowest>(), DescribeAreaEdge("Min"));
constinit const MSettingOf<FrequencyArea> FrequencyArea::highestSetting(
    MField<&FrequencyArea::highest>(), DescribeAreaEdge("Max"));
constinit const MSettingOf<FrequencyArea> FrequencyArea::rowSetting(MField<&FrequencyArea::row>(),
    { .storedName = "Row", .label = "Row", .range = { 0, 16 }, .written = MSetting::Written::Always });
constinit const MSettingOf<FrequencyArea> FrequencyArea::heightSetting(MField<&FrequencyArea::height>(),
    { .storedName = "Height",
        .label = "Height",
        .range = { 1, 16 },
        .defaultValue = 1,
        .written = MSetting::Written::Always });

constinit const MSettingOf<FrequencyAreas> FrequencyAreas::rowHeightSetting(MField<&FrequencyAreas::rowHeight>(),
    { .storedName = "RowHeight", .label = "Row height", .range = { 2, 64 }, .defaultValue = 20 });
constinit const MSettingOf<FrequencyAreas> FrequencyAreas::startsOnTopSetting(MField<&FrequencyAreas::startsOnTop>(),
    { .storedName = "FromTop",
        .label = "Start on the top",
        .help = "Makes the first row at the top of the editor as opposed to bottom." });
constinit const MSettingOf<FrequencyAreas> FrequencyAreas::invertsRowsSetting(MField<&FrequencyAreas::invertsRows>(),
    { .storedName = "InvertRows",
        .label = "Invert rows",
        .help = "Inverts the row order making the bottom one appear at the top." });
// On in a new instance, and off in a document that doesn't name it: older versions wrote it only when it was on.
constinit const MSettingOf<FrequencyAreas> FrequencyAreas::maximizesRowsSetting(
    MField<&FrequencyAreas::maximizesRows>(),
    { .storedName = "MaximizeRows",
        .label = "Maximize rows",
        .written = MSetting::Written::Always,
        .missing = 0,
        .help = "Makes the rows cover the entire area if possible." });
constinit const MSettingOf<FrequencyAreas> FrequencyAreas::opacitySetting(MField<&FrequencyAreas::opacity>(),
    { .storedName = "Alpha", .label = "Opacity", .defaultValue = 0.5, .text = &PercentTextCallback });

void FrequencyArea::Store(const MXMLDocument& document)
{
    for (const auto& [setting, edge] : { std::pair(&lowestSetting, &lowest), std::pair(&highestSetting, &highest) })
        document.GetSubItem(setting->storedName)
            .StoreInRange("value", *edge, setting->defaultValue, setting->range.minimum, setting->range.maximum);
    if (document.IsSaving())
        document.GetElement().SetAttribute("Color", color.ToHexString());
    else
        color = MColor::FromHexString(document.GetElement().GetAttribute("Color"));
    document.Store("Enabled", isEnabled, true);
    rowSetting.Store(document, *this);
    heightSetting.Store(document, *this);
    document.Store("Name", name, name);
}

void FrequencyAreas::Store(const MXMLDocument& document)
{
    document.StoreList("Item", items);
    for (const auto* setting :
        { &rowHeightSetting, &startsOnTopSetting, &invertsRowsSetting, &maximizesRowsSetting, &opacitySetting })
        setting->Store(document, *this);
}
