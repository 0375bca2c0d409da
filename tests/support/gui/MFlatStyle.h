/*
 * Fills the tables of the base style with fixed sizes, colours, pictures and fonts, then answers
 * layout and paint calls from them and from a few public fields that a test may set. Shows decides
 * which control types get a border, a caption and paint. GetActiveArea turns a control's state
 * into one rectangle in activeColor, and the functions for items, tabs and splitters use the same
 * few colours, so a test can read a state from a single pixel.
 */
#pragma once

#include "gui/draw/MDrawer.h"
#include "gui/style/MBaseStyle.h"
#include "gui/style/MStyleFiles.h"

// A style of round numbers and plain colours, for tests that must not change with the built-in look. Every type that
// shows something has a border of 2 and is 100 by 20; captions are 20 high, and so are rows. Tests change what they
// need: `style.base.metrics[MLayoutSpace::Default] = 0`.
class MFlatStyle : public MBaseStyle {
public:
    static constexpr MColor windowColor = MColor::FromRGB(0xC0C0C0);
    static constexpr MColor controlColor = MColor::FromRGB(0xFFFFFF);
    static constexpr MColor frameColor = MColor::FromRGB(0x808080);
    static constexpr MColor activeColor = MColor::FromRGB(0xFFC000); // pressed, checked, selected; bars and thumbs
    static constexpr MColor focusColor = MColor::FromRGB(0x0080FF); // a frame

    MFlatStyle()
    {
        using enum MLayoutSpace;
        // The first entry spells out std::pair so that the type of the list can be deduced; the
        // others can then be plain braces.
        for (const auto& [metric, value] :
            { std::pair(Default, 4), { ContentSpaceX, 4 }, { ContentSpaceY, 2 }, { ContentBorderX, 2 },
                { ContentBorderY, 1 }, { ListBoxItemHeight, 20 }, { ListBoxItemCheckBoxSize, 16 },
                { TreeItemHeight, 20 }, { TreeItemCheckBoxSize, 16 }, { AlphaEnabled, 255 }, { AlphaDisabled, 100 },
                { TabSetLeftSize, 5 }, { TabSetRightSize, 5 }, { MenuBarLeftSize, 5 }, { MenuBarRightSize, 5 },
                { CheckBoxIconSize, 16 }, { MaximalIconSizeX, 16 }, { MaximalIconSizeY, 16 },
                { MaximalBitmapSizeX, 32 }, { MaximalBitmapSizeY, 32 }, { HorizontalSplitterSize, 5 },
                { VerticalSplitterSize, 5 }, { WindowBorderSizeX, 4 }, { WindowBorderSizeY, 4 } })
            base.metrics[metric] = value;
        // Window and the types before it in the enumeration keep their own default size.
        for (const MControlType type : base.types.Items())
            if (type > MControlType::Window)
                base.types[type].defaultSize = { 100, 20 };
        // Has to follow the loop, which has just given this type the lying size of 100 by 20.
        base.types[MControlType::VerticalScrollBar].defaultSize = { 20, 100 };

        // Indexed by the value of MStdColor, so the order counts, and a new standard colour needs
        // an entry here.
        const std::uint32_t colors[]
            = { 0x000000, 0x000080, 0xFFC000, 0x808080, 0x202020, 0xFF0000, 0x00FF00, 0x0000FF };
        for (const MStdColor color : base.colors.Items())
            base.colors[color] = MColor::FromRGB(colors[int(color)]);
        base.stateAlphas.disabled = 0.5f;

        // The sides agree with the maximal icon and bitmap sizes set above, so the pictures fit
        // without scaling.
        FillPictures(base.icons, 16);
        FillPictures(base.bitmaps, 32);
        for (const MStdCursor cursor : base.cursors.Items())
            base.cursors[cursor].image.Create({ 32, 32 });
        // Static, so the font file is looked up once for however many styles the tests create.
        static const MData face = MStyleFiles::LoadBuiltIn().Get("Roboto-Regular");
        for (const MStdFont font : base.fonts.Items()) {
            base.fonts[font].LoadFromMemory(face);
            base.fonts[font].SetSize(font < MStdFont::Large1 ? 12 : 16); // lines of 15 and 19
        }
    }

    using MBaseStyle::base;
    // Tests may change these fields after construction, since the functions below read them at
    // each call.
    MSize border{ 2, 2 };
    MCaptionLayout caption{ .textColor = MColor::FromRGB(0), .height = 20, .imageHeight = 20 };
    ScrollBarSizes scrollBar{ .arrow = 10, .minimalThumb = 16 };
    int valueStripWidth = 0; // of trackers that want one

    const MCaptionLayout* GetCaptionLayout(const MControlLook& control) const override
    {
        // Points into this style, so a test's later change to the caption shows, and the pointer
        // is good for as long as the style lives.
        return control.caption != MCaptionType::None && Shows(control.type) ? &caption : nullptr;
    }
    MRect AdjustContentRectangle(const MControlLook&, const MRect& content) const override { return content; }
    double TrackerPositionToValue(const MControlLook& control, int x) const override
    {
        // The value strip doesn't count as track: with a width of 100 and a strip of 20, x = 40
        // gives 0.5. The lower bound of 1 avoids a division by zero when the strip takes the whole
        // width. The result isn't clamped, so x = 100 gives 1.25 here.
        return double(x) / std::max(1, control.size.width - GetTrackerValueRectangle(control).width);
    }
    MRect GetTrackerValueRectangle(const MControlLook& control) const override
    {
        // The strip lies at the right edge. Without a value button it has no width, and the whole
        // control is track.
        const int width = control.valueButton ? valueStripWidth : 0;
        return { control.size.width - width, 0, width, control.size.height };
    }
    ScrollBarSizes GetScrollBarSizes(MControlType) const override { return scrollBar; }

    void PaintControl(const MControlLook& control, MDrawer& drawer) const override
    {
        if (!Shows(control.type))
            return;
        // The order of painting matters: the active area covers the background, and the frame
        // comes last so that it stays visible around a fully active control.
        const MRect whole = MRect::OfSize(control.size);
        drawer.FillRectangle(whole, control.type <= MControlType::Panel ? windowColor : controlColor);
        drawer.FillRectangle(GetActiveArea(control), activeColor);
        drawer.Rectangle(whole, control.state.focused ? focusColor : frameColor);
    }
    void DrawItemCheckBox(MDrawer& drawer, const MRect& area, MCheckBoxState state) const override
    {
        drawer.FillRectangle(area, state == MCheckBoxState::Off ? frameColor : activeColor);
    }
    void DrawItemBackground(MDrawer& drawer, const MRect& area, MControlType, Item item) const override
    {
        // Both marks can show at once, because selection fills the area and the highlight just
        // frames it.
        if (item.selected)
            drawer.FillRectangle(area, activeColor);
        if (item.highlighted)
            drawer.Rectangle(area, focusColor);
    }
    void DrawTreeExpander(MDrawer& drawer, const MRect& area, MPoint, bool expanded) const override
    {
        DrawTab(drawer, area, expanded);
    }
    void DrawTreeLine(MDrawer& drawer, MPoint from, MPoint to) const override
    {
        drawer.MoveTo(from);
        drawer.LineTo(to, frameColor);
    }
    void DrawFlatButton(MDrawer& drawer, const MRect& area, MDrawState state) const override
    {
        // The empty control type is ignored by DrawItemBackground; a clicked button looks like a
        // selected item.
        DrawItemBackground(drawer, area, {}, { .selected = state.clicked, .highlighted = state.highlighted });
    }
    void DrawTab(MDrawer& drawer, const MRect& area, bool selected) const override
    {
        drawer.FillRectangle(area, selected ? activeColor : windowColor);
    }
    void DrawMenuBarItem(MDrawer& drawer, const MRect& area, Item item) const override
    {
        // A highlighted item looks like a plain one here; only selection is shown.
        DrawTab(drawer, area, item.selected);
    }
    void DrawVerticalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const override
    {
        DrawTab(drawer, area, pressed);
    }
    void DrawHorizontalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const override
    {
        DrawTab(drawer, area, pressed);
    }

private:
    // Relies on the order of MControlType: types before Window are left unpainted, without border
    // and caption. So is Static, which lets its parent show through.
    static bool Shows(MControlType type) { return type >= MControlType::Window && type != MControlType::Static; }
    MSize GetBorderSize(MControlType type) const override { return Shows(type) ? border : MSize{}; }

    // Takes the tables of icons and of bitmaps alike, whose identifiers have different types.
    static void FillPictures(auto& table, int side)
    {
        for (const auto id : table.Items()) {
            table[id].Create({ side, side });
            table[id].Fill(frameColor);
        }
    }

    // What counts as active depends on the type: the thumb of a scroll bar, the whole of a pressed
    // or checked button, otherwise the part of the width that the range covers. A check state
    // other than Off counts as checked.
    static MRect GetActiveArea(const MControlLook& control)
    {
        const auto [width, height] = control.size;
        switch (control.type) {
        case MControlType::HorizontalScrollBar:
            return MRect::FromEdges(control.thumb.start, 0, control.thumb.end, height - 1);
        case MControlType::VerticalScrollBar:
            return MRect::FromEdges(0, control.thumb.start, width - 1, control.thumb.end);
        case MControlType::Button:
        case MControlType::CaptionButton:
        case MControlType::CheckBox:
            return control.state.clicked || control.check.state != MCheckBoxState::Off ? MRect::OfSize(control.size)
                                                                                       : MRect{};
        default:
            // The right edge belongs to the area, hence the - 1: a range from 0.25 to 0.75 on a
            // width of 100 gives the edges 25 and 74.
            return MRect::FromEdges(
                int(width * control.range.start), 0, int(width * control.range.end) - 1, height - 1);
        }
    }
};
