/*
 * Gives the tests a complete style that differs from the built-in one in a few places, and ways to
 * paint with it. The constructor loads the default settings, merges the changes into the XML index
 * and builds the look. A later Edit touches the index alone, so the caller must call
 * LoadDefinition before it shows.
 */
#pragma once

#include "gui/style/MDrawerUsingStyle.h"
#include "gui/style/MTexturedStyle.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"

#include <string_view>

// The built-in style with parts of its definition replaced: <style a="1"><button>...</button></style> sets the
// attribute and puts the section in the place of the built-in one.
class MEditedStyle : public MTexturedStyle {
public:
    // The order matters: Edit needs the resources that the settings select, and LoadDefinition has
    // to read the index after the change. A definition that it refuses makes the constructor
    // throw.
    explicit MEditedStyle(std::string_view changes = "<style/>")
    {
        LoadSettings(GetDefaultSettings());
        Edit(changes);
        LoadDefinition();
    }

    MXMLElement& GetRoot() { return GetResources().GetIndex(); }

    void Edit(std::string_view changes)
    {
        MMemoryStream text(MData::Refer(changes.data(), int(changes.size())));
        MXMLElement edits;
        MXMLParser::ParseStream(edits, text);
        for (const MAttribute& attribute : edits.GetAttributes())
            GetRoot().SetAttribute(attribute.name, attribute.value);
        // A section is replaced as a whole, so whatever the new one leaves out is gone and not
        // inherited. If a section appears twice, the later one stays.
        for (const MXMLElement& section : edits)
            GetRoot().GetOrAddSubItem(section.GetName()) = section;
    }

    // Paints a control on transparent black.
    MBitmap Paint(const MControlLook& control) const
    {
        MBitmap bitmap(control.size, MBitmap::Kind::Surface);
        MDrawerUsingStyle drawer(bitmap, *this, control);
        PaintControl(control, drawer);
        return bitmap;
    }

    // Calls everything that a control can ask of a style, for the sanitizers to watch.
    void UseEverything() const
    {
        // Relies on MenuBar being the last control type. A type added after it would be skipped
        // without notice.
        for (int type = 0; type <= int(MControlType::MenuBar); ++type)
            for (const int side : { 0, 3, 40 }) {
                const MControlLook control{ .type = MControlType(type),
                    .caption = MCaptionType(side % 4),
                    .size = { 2 * side, side },
                    .state = { .clicked = side == 3 },
                    .resizable = true,
                    .valueButton = true,
                    .range = { 0.2, 0.7 },
                    .thumb = { 2, 30 } };
                MBitmap bitmap = Paint(control);
                MDrawerUsingStyle drawer(bitmap, *this, control);
                const MRect client = AdjustContentRectangle(control, GetClientRectangles(control).inner);
                DrawItemCheckBox(drawer, client, MCheckBoxState::On);
                DrawItemBackground(drawer, client, control.type, { .selected = true, .highlighted = true });
                DrawTreeExpander(drawer, bitmap.GetRect(), { 5, 5 }, false);
                DrawTab(drawer, client, true);
                DrawVerticalSplitter(drawer, client, true);
                TrackerPositionToValue(control, 10);
                GetMinimalClientSize(control);
            }
    }
};
