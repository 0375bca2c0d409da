/*
 * Loads the three check icons for rows, whose pictures are named by required attributes made of
 * "icon" and the state's name. The element also gives the tints and a common alpha, which is 255
 * when absent.
 */
#pragma once

#include "gui/style/StyleNames.h"
#include "gui/style/definition/Attributes.h"
#include "gui/style/definition/MEnumTable.h"
#include "gui/style/definition/MStyleSource.h"
#include "gui/style/images/MImageLayout.h"

// The check boxes in rows of lists and trees.
struct MItemCheckIcons {
    void Read(const MXMLElement& element, const MStyleSource& source)
    {
        for (const MCheckBoxState state : { MCheckBoxState::On, MCheckBoxState::Off, MCheckBoxState::Grayed })
            icons[state] = source.LoadPicture(element.GetRequiredAttribute(MString("icon") + GetEnumName(state)));
        MImageLayout tint;
        tint.Read(element);
        // Only the On icon takes the style's colours; the other two stay as they were loaded.
        tint.Colorize(icons[MCheckBoxState::On], source.GetTintColors());
        alpha = ReadByte(element, "alpha", 255);
    }

    MEnumTable<MCheckBoxState::Grayed, MBitmap> icons;
    std::uint8_t alpha = 255;
};
