#include "gui/style/definition/MBaseDefinition.h"

#include "gui/draw/ImageFiles.h"
#include "gui/raster/Blend.h"
#include "gui/style/definition/Attributes.h"
#include "gui/style/definition/MStyleSource.h"
#include "gui/style/definition/ReadFont.h"

namespace {

const MXMLElement& GetSubItemOrEmpty(const MXMLElement& parent, const MString& name)
{
    static const MXMLElement empty;
    const MXMLElement* found = parent.FindSubItem(name);
    return found ? *found : empty;
}

MSize ReadSize(const MXMLElement& element, const MString& prefix, MSize absent)
{
    return { ReadInteger(element, prefix + "x", absent.width), ReadInteger(element, prefix + "y", absent.height) };
}

int ScaleMetric(MLayoutSpace metric, int value, const MStyleScale& scale)
{
    using enum MLayoutSpace;
    switch (metric) {
    case AlphaEnabled:
    case AlphaDisabled:
        return value;
    case ContentSpaceX:
    case ContentBorderX:
    case VerticalSplitterSize:
    case WindowBorderSizeX:
        return scale.ResizeX(value);
    case ListBoxItemHeight:
    case TreeItemHeight:
    case HorizontalSplitterSize:
        return scale.ResizeY(value);
    // Pictures are rounded where other sizes are truncated, and have to fit.
    case MaximalIconSizeX:
    case MaximalBitmapSizeX:
        return std::max(scale.ResizeX(value), scale.Zoom(value));
    case MaximalIconSizeY:
    case MaximalBitmapSizeY:
        return std::max(scale.ResizeY(value), scale.Zoom(value));
    default:
        return scale.Zoom(value);
    }
}

template <typename Table>
void ReadIcons(Table& table, const MStyleSource& source, const MString& prefix, const MString& invertName)
{
    const bool invert = ReadFlag(source.GetRoot(), invertName);
    for (const auto id : Table::Items()) {
        table[id] = source.LoadIcon(prefix + GetEnumName(id));
        if (invert)
            for (MColor& pixel : table[id].GetPixels())
                pixel = Inverted(pixel);
    }
}

MCursor ReadCursor(const MStyleSource& source, MStdCursor cursor)
{
    const MString id = MString("cursor") + GetEnumName(cursor);
    const MXMLElement& entry = source.GetResources().GetEntry(id);
    return { .image = LoadTgaResource(source.GetResources().Get(id)),
        .hotSpot = { ReadInteger(entry, "hotx"), ReadInteger(entry, "hoty") },
        .minimalAlpha = ReadByte(entry, "minalpha", 50) };
}

} // namespace

void MBaseDefinition::Read(const MStyleSource& source)
{
    source.GetRoot().GetRequiredAttribute("iconcolor"); // belongs to the format, though nothing is painted in it
    scale = source.GetScale();
    ReadControlSizes(source);
    ReadMetrics(source);
    ExtendControlSizes(MControlType::CheckBox, { metrics[MLayoutSpace::CheckBoxIconSize], 0 });
    ReadIcons(icons, source, "icon", "inverticons");
    ReadIcons(bitmaps, source, "bitmap", "invertbitmaps");
    for (const MStdFont font : fonts.Items())
        fonts[font] = ReadFont(source, font);
    for (const MStdCursor cursor : cursors.Items())
        cursors[cursor] = ReadCursor(source, cursor);
    ReadColors(source);
    ReadContentRendering(source);
}

void MBaseDefinition::ExtendControlSizes(MControlType type, MSize minimum)
{
    types[type].defaultSize = types[type].defaultSize.AtLeast(minimum);
    types[type].minimalSize = types[type].minimalSize.AtLeast(minimum);
}

void MBaseDefinition::ReadControlSizes(const MStyleSource& source)
{
    const MXMLElement& defaults = source.GetRoot().GetRequiredSubItem("defaultcontrolsizes");
    const MXMLElement& minimals = source.GetRoot().GetRequiredSubItem("minimalcontrolsizes");
    // The format has these two swapped.
    const MSize anyMinimal = ReadSize(defaults, "", { 12, 12 });
    const MSize anyDefault = ReadSize(minimals, "", { 12, 12 });
    for (const MControlType type : types.Items()) {
        if (type < MControlType::Panel)
            continue;
        const MSize minimal = ReadSize(minimals, GetEnumName(type), anyMinimal);
        const MSize usual = ReadSize(defaults, GetEnumName(type), minimal.AtLeast(anyDefault));
        types[type].minimalSize = { minimal.width * scale.GetFrameZoom(), minimal.height * scale.GetFrameZoom() };
        types[type].defaultSize = { scale.ResizeX(usual.width), scale.ResizeY(usual.height) };
    }
}

void MBaseDefinition::ReadMetrics(const MStyleSource& source)
{
    for (const MLayoutSpace metric : metrics.Items())
        metrics[metric] = ScaleMetric(metric, ReadInteger(source.GetRoot(), GetEnumName(metric)), scale);
}

void MBaseDefinition::ReadColors(const MStyleSource& source)
{
    const MXMLElement& element = GetSubItemOrEmpty(source.GetRoot(), "colors");
    for (const MStdColor color : colors.Items())
        colors[color] = MColor::FromHexString(element.GetRequiredAttribute(GetEnumName(color)));
    stateAlphas = { .disabled = float(ReadNumber(element, "disabledalpha", 1)),
        .focused = float(ReadNumber(element, "focusedalpha", 1)),
        .highlighted = float(ReadNumber(element, "highlightedalpha", 1)),
        .clicked = float(ReadNumber(element, "clickedalpha", 1)) };
}

void MBaseDefinition::ReadContentRendering(const MStyleSource& source)
{
    const MXMLElement& all = GetSubItemOrEmpty(source.GetRoot(), "contentrendering");
    for (const MControlType type : types.Items()) {
        const MXMLElement& element = GetSubItemOrEmpty(all, GetEnumName(type));
        const int invert = ReadByte(element, "invert", 255);
        types[type].invert = invert <= 1 ? std::optional(invert == 1) : std::nullopt;
        types[type].textShadowAlpha = ReadByte(element, "textshadowalpha", 100);
    }
}
