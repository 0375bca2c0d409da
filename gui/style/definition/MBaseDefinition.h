#pragma once

#include "gui/draw/MFont.h"
#include "gui/style/MCursor.h"
#include "gui/style/StyleNames.h"
#include "gui/style/definition/MEnumTable.h"
#include "gui/style/definition/MStyleScale.h"

#include <optional>

class MStyleSource;

// The measures and colours that every style has, however it paints. Sizes are pixels.
struct MBaseDefinition {
    struct Type {
        MSize defaultSize;
        MSize minimalSize;
        std::optional<bool> invert;
        std::uint8_t textShadowAlpha = 0;
    };

    // Factors for the alpha of colours.
    struct StateAlphas {
        float disabled = 1;
        float focused = 1;
        float highlighted = 1;
        float clicked = 1;
    };

    // Raises when something that is required is missing or damaged.
    void Read(const MStyleSource& source);
    // Raises the type's default and minimal size to at least this.
    void ExtendControlSizes(MControlType type, MSize minimum);

    MStyleScale scale;
    MEnumTable<MControlType::MenuBar, Type> types;
    MEnumTable<MLayoutSpace::WindowBorderSizeY, int> metrics;
    MEnumTable<MStdIcon::Phone, MBitmap> icons;
    MEnumTable<MStdBitmap::Exclamation, MBitmap> bitmaps;
    MEnumTable<MStdFont::Large4, MFont> fonts;
    MEnumTable<MStdCursor::Hollow, MCursor> cursors;
    MEnumTable<MStdColor::Blue, MColor> colors;
    StateAlphas stateAlphas;

private:
    void ReadControlSizes(const MStyleSource& source);
    void ReadMetrics(const MStyleSource& source);
    void ReadColors(const MStyleSource& source);
    void ReadContentRendering(const MStyleSource& source);
};
