/*
 * Reads how a picture is sliced and tinted, and applies the tints to bitmaps and to single
 * colours. Each tint strength belongs to the colour at the same index in MTintColors, and the
 * tints are applied one after the other, each to the result of the one before.
 */
#include "gui/style/images/MImageLayout.h"

#include "gui/raster/Blend.h"
#include "gui/style/definition/Attributes.h"

void MImageLayout::Read(const MXMLElement& element)
{
    minimalSize = { ReadInteger(element, "minw", minimalSize.width), ReadInteger(element, "minh", minimalSize.height) };
    corner = { ReadInteger(element, "hcorner", corner.width), ReadInteger(element, "vcorner", corner.height) };
    verticalFill = ReadEnum(element, "vfill", verticalFill);
    horizontalFill = ReadEnum(element, "hfill", horizontalFill);
    centerFill = ReadEnum(element, "fill", centerFill);
    // The order is that of the colours in MTintColors, which may not have more entries than there
    // are names here.
    static constexpr const char* names[] = { "changecolortomain0", "changecolortomain1", "changecolortomain2",
        "changecolortomain3", "changecolortofixed0", "changecolortofixed1", "changecolortofixed2" };
    for (std::size_t i = 0; i < tints.size(); ++i)
        tints[i] = ReadByte(element, names[i], tints[i]);
    colorizeWithSaturation = ReadFlag(element, "colorizewithsaturation", colorizeWithSaturation);
}

void MImageLayout::Colorize(MBitmap& bitmap, const MTintColors& colors) const
{
    for (std::size_t i = 0; i < colors.size(); ++i) {
        // The strength becomes the modifier's alpha, so a strength of 0, which is the default,
        // skips the colour.
        const MColor modifier = Faded(colors[i], tints[i]);
        if (modifier.alpha == 0)
            continue;
        if (colorizeWithSaturation)
            bitmap.ApplyColorModifierWithSaturation(modifier);
        else if (modifier.ToHSV().saturation != 0) // grey has no hue to give, and would count as red
            bitmap.ApplyColorModifier(modifier);
    }
}

MColor MImageLayout::Colorize(MColor color, const MTintColors& colors) const
{
    // Goes through a bitmap of one pixel, so that fills are tinted by exactly the same rules as
    // the pictures beside them.
    MBitmap pixel({ 1, 1 });
    pixel.Fill(color);
    Colorize(pixel, colors);
    return pixel.At(0, 0);
}
