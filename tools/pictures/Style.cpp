/*
 * Calls the painting functions of the textured style directly, with looks and states made up here,
 * and gathers the results on one sheet. Sheet loads the style at a given size, creates the bitmap
 * to match, and Draw then fills it section by section. Most pieces go through Paint, which starts
 * from what the bitmap already shows, so a frame or panel has to be painted before the things that
 * lie on it. Places are written for 100 % and scaled on the way, whereas sizes that come from the
 * style are pixels already. DrawSheet varies the size and the main colours for the pictures
 * defined at the end.
 */
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/style/ScaledPictures.h"
#include "gui/text/MContentData.h"
#include "tools/pictures/MPicture.h"

// Every type of control in every state, and all artwork, painted by the style alone: without controls and windows.
namespace {

using enum MControlType;

// The order is that of the columns in DrawStates. Fields that are not named keep the defaults of
// MDrawState, so each entry shows only what differs from the normal state.
constexpr std::pair<const char*, MDrawState> states[] = { { "normal", {} }, { "pointer over", { .highlighted = true } },
    { "focused", { .focused = true } }, { "pressed, switched on", { .clicked = true } },
    { "on, pointer over", { .highlighted = true, .clicked = true } }, { "disabled", { .enabled = false } } };

// Used for the texts that stand in the middle of buttons, trackers, knobs and tabs; the caller may
// still change the font of the result.
MContentData Centered(const MString& text)
{
    return MContentData::FromText(text, MTextFlags::Caption | MTextFlags::Center);
}

// For the names of rows and columns, which are set in small, light type to stand back behind the
// controls.
MContentData Label(const MString& text)
{
    MContentData label = MContentData::FromItemText(text);
    label.font = MStdFont::Small;
    label.colorId = MStdColor::Light;
    return label;
}

// All places are those at 100 %.
class Sheet {
public:
    // The order matters: the settings carry the size factor, and Resize needs it to make the
    // bitmap as large as the scaled sheet.
    explicit Sheet(const MXMLElement& settings)
    {
        style.LoadSettings(settings);
        style.LoadDefinition();
        bitmap.Create(style.Resize({ 940, 882 }), MBitmap::Kind::Surface);
    }

    // May be called once for a Sheet, because it gives the bitmap away.
    MBitmap Draw()
    {
        // The window frame covers the whole sheet, so it has to come first; later it would hide
        // everything else.
        AddFrame({ .type = Window, .caption = MCaptionType::Normal, .resizable = true }, { 0, 0, 940, 882 }, "Controls",
            { MStdIcon::Close, MStdIcon::Maximize, MStdIcon::Help });
        DrawStates();
        DrawList({ 8, 444, 160, 148 });
        DrawTree({ 178, 444, 150, 148 });
        DrawMenu({ 338, 444, 170, 148 });
        DrawPanels({ 520, 444, 412, 148 });
        DrawBands({ 8, 600, 924, 150 });
        DrawArtwork({ 8, 758 });
        // A member is not moved by a plain return, so without std::move the whole bitmap would be
        // copied.
        return std::move(bitmap);
    }

private:
    using Inside = std::function<void(MDrawer& drawer, const MRect& client)>;

    // Scales the corner and the size separately. Areas of equal size thus get equally many pixels
    // wherever they lie, which scaling both edges could spoil by rounding.
    MRect Scale(const MRect& area) const
    {
        return MRect::At({ style.ResizeX(area.left), style.ResizeY(area.top) }, style.Resize(area.Size()));
    }

    // Into a bitmap of its own over a copy of what is behind it, as windows do.
    void Paint(MControlLook look, const MRect& pixels, const Inside& inside = {})
    {
        // The look is a copy, so callers leave the size out and it is filled in from the area in
        // pixels.
        look.size = pixels.Size();
        MBitmap own(look.size, MBitmap::Kind::Surface);
        // The background is copied in before the control is painted, so that its translucent or
        // unpainted parts show what lies behind it.
        own.CopyRectFrom(own.GetRect(), bitmap, pixels.Position());
        MDrawerUsingStyle drawer(own, style, look);
        style.PaintControl(look, drawer);
        // The rectangle passed on is relative to the corner of the control's own bitmap, not to
        // the sheet. Callbacks therefore draw from the origin and must not add the position of the
        // area.
        if (inside)
            inside(drawer, style.AdjustContentRectangle(look, style.GetClientRectangles(look).inner));
        bitmap.CopyRectFrom(pixels, own, {});
    }

    void Add(const MControlLook& look, const MRect& area, const MContentData& content = {})
    {
        Paint(look, Scale(area), [&](MDrawer& drawer, const MRect& client) { content.Paint(drawer, client); });
    }

    // Paints the frame with its title first and the buttons after it. Each button is a Paint of
    // its own on the sheet, so the frame has to be copied back before they start.
    void AddFrame(
        const MControlLook& look, const MRect& area, const MString& title, std::initializer_list<MStdIcon> buttons)
    {
        const MRect pixels = Scale(area);
        // Dereferenced without a check, so the look must have a caption type for which the style
        // has a layout.
        const MCaptionLayout& caption = *style.GetCaptionLayout(look);
        const MRect bar = caption.GetContentRectangle(pixels.width);
        Paint(look, pixels, [&](MDrawer& drawer, const MRect&) {
            drawer.AlignedTextOut(style.GetFont(caption.font), bar, title, MTextFlags::Caption, caption.textColor);
        });
        // Changes from the frame's own coordinates to those of the sheet and starts just past the
        // right end of the bar. Each button first steps left by its width: in a bar 200 wide at
        // 100 %, the first begins at 174 and the second at 148, so the list reads from right to
        // left.
        MRect place = bar.Moved(pixels.Position() + MPoint{ bar.width, 0 });
        place.width = style.ResizeX(26);
        for (const MStdIcon icon : buttons) {
            place.left -= place.width;
            // The Enable button alone is shown switched on.
            Paint({ .type = CaptionButton, .state = { .clicked = icon == MStdIcon::Enable } }, place,
                [&](MDrawer& drawer, const MRect& client) { MContentData::FromImage(icon).Paint(drawer, client); });
        }
    }

    void AddKnob(MDrawState state, const MRect& area, const MString& name, const MString& text, double value)
    {
        Paint(
            { .type = Knob, .state = state, .range = { .end = value } }, Scale(area), [&](MDrawer& drawer, MRect half) {
                // The name gets the upper half and the value the same height below it. With an odd
                // height, one pixel row at the bottom stays free.
                half.height /= 2;
                MContentData label = Centered(name);
                label.font = MStdFont::Bold;
                label.Paint(drawer, half);
                Centered(text).Paint(drawer, half.Moved({ 0, half.height }));
            });
    }

    // Takes TabSet or MenuBar; anything but TabSet is painted as a menu bar.
    void AddTabs(MControlType type, MDrawState state, const MRect& area)
    {
        Paint({ .type = type, .state = state }, Scale(area), [&](MDrawer& drawer, const MRect&) {
            for (const int tab : { 0, 1 }) {
                // The tabs are placed from 0 because they are drawn in the control's own bitmap.
                // The first is the selected one, and 60 is the width of each at 100 %.
                const MRect place = Scale({ tab * 60, 0, 60, area.height });
                if (type == TabSet)
                    style.DrawTab(drawer, place, tab == 0);
                else
                    style.DrawMenuBarItem(drawer, place, { .selected = tab == 0 });
                Centered(tab == 0 ? "General" : "Colours").Paint(drawer, place);
            }
        });
    }

    // One row for each type of control, one column for each state. The helpers share the running
    // top, so the order of the calls below is the order on the sheet.
    void DrawStates()
    {
        int top = 58;
        const auto row = [&](const char* name, int height, const std::function<void(MDrawState, MRect)>& add) {
            // The name takes the left 100, then a state starts every 139. The sixth column reaches
            // from 803 to 932, which just fits the width of 940; another state would not.
            Add({}, { 4, top, 100, height }, Label(name));
            for (int column = 0; const auto& [title, state] : states)
                add(state, { 108 + 139 * column++, top, 129, height });
            // The twelve rows and their gaps take 382, so the last step leaves top at 440, just
            // above the sections that start at 444. A new or taller row would run into them.
            top += height + 7;
        };
        // Cuts a piece of full height out of a cell; left counts from the left edge of the cell,
        // at 100 %.
        const auto part = [](const MRect& area, int left, int width) {
            return MRect{ area.left + left, area.top, width, area.height };
        };
        const auto marks = [&](MDrawState state, const MRect& area, bool radio) {
            // The expression (3 - i) % 3 gives the states 0, 2 and 1, so the last mark, the only
            // one with a text, has state 1. It is 85 wide from 44 and so ends with the cell at
            // 129.
            for (int i = 0; i < 3; ++i)
                Add({ .type = CheckBox,
                        .state = state,
                        .check = { .state = MCheckBoxState((3 - i) % 3), .radio = radio } },
                    part(area, 22 * i, i == 2 ? 85 : 20),
                    MContentData::FromItemText(i < 2 ? ""
                            : radio                  ? "Left"
                                                     : "Linear"));
        };

        for (int column = 0; const auto& [title, state] : states)
            Add({}, { 104 + 139 * column++, 36, 129, 18 }, Label(title));
        row("Button", 22, [&](MDrawState state, MRect area) {
            Add({ .type = Button, .state = state }, part(area, 0, 97), Centered("Load"));
            Add({ .type = Button, .state = state }, part(area, 101, 28), MContentData::FromImage(MStdIcon::Right));
        });
        row("Caption button", 20, [&](MDrawState state, MRect area) {
            Add({ .type = CaptionButton, .state = state }, part(area, 0, 97), Centered("Analyzer"));
            Add({ .type = CaptionButton, .state = state }, part(area, 101, 28),
                MContentData::FromImage(MStdIcon::Enable));
        });
        row("Check box", 20, [&](MDrawState state, MRect area) { marks(state, area, false); });
        row("Radio button", 20, [&](MDrawState state, MRect area) { marks(state, area, true); });
        row("Tracker", 20, [&](MDrawState state, MRect area) {
            Add({ .type = Tracker, .state = state, .range = { .end = 0.62 } }, area, Centered("1.25 kHz"));
        });
        row("Progress bar", 18, [&](MDrawState state, MRect area) {
            Add({ .type = ProgressBar, .state = state, .range = { .end = 0.4 } }, area);
        });
        row("Edit, switcher", 22, [&](MDrawState state, MRect area) {
            Add({ .type = Edit, .state = state }, part(area, 0, 68), MContentData::FromItemText("Vocal air"));
            Add({ .type = Switcher, .state = state }, part(area, 72, 57), Centered("12 dB"));
        });
        row("Knob", 37, [&](MDrawState state, MRect area) { AddKnob(state, area, "Dry/wet", "100.0%", 1); });
        row("Rotator", 53, [&](MDrawState state, MRect area) {
            // Three rotators at 0, 0.25 and 0.5. The last one ends at 125 of the 129 in the cell.
            for (int i = 0; i < 3; ++i)
                Add({ .type = Rotator, .state = state, .range = { .end = i * 0.25 } }, part(area, 44 * i, 37));
        });
        row("Tab set", 24, [&](MDrawState state, MRect area) { AddTabs(TabSet, state, area); });
        row("Menu bar", 22, [&](MDrawState state, MRect area) { AddTabs(MenuBar, state, area); });
        row("Scroll bar, splitter", 20, [&](MDrawState state, MRect area) {
            MRect bar = Scale(area);
            // The style says how high a scroll bar is, already in pixels, so this replaces the
            // scaled height and Paint is called without Scale.
            bar.height = style.GetDefaultControlSize(HorizontalScrollBar).height;
            Paint({ .type = HorizontalScrollBar, .state = state, .thumb = { bar.width / 6, bar.width / 2 } }, bar);
            Paint({ .state = state }, Scale({ area.left, area.top + 14, area.width, 5 }),
                [&](MDrawer& drawer, const MRect& client) {
                    style.DrawHorizontalSplitter(drawer, client, state.clicked);
                });
        });
    }

    // The height comes from the style in pixels and is not scaled again. Nothing checks that the
    // row still lies within the client area, so the callers have to keep their lists short enough.
    MRect GetRow(const MRect& client, int index) const
    {
        const int height = style.GetMetric(MLayoutSpace::ListBoxItemHeight);
        return { client.left, client.top + index * height, client.width, height };
    }

    void PaintRowText(MDrawer& drawer, const MRect& row, int indent, const MString& text) const
    {
        MContentData::FromItemText(text).Paint(drawer, row.Moved({ style.ResizeX(indent), 0 }));
    }

    void DrawList(const MRect& area)
    {
        const char* names[] = { "Acoustic guitar", "Bass, tight", "Drum bus glue", "Kick, less box", "Master, soft air",
            "Piano, warm", "Strings" };
        // Worked out in sheet coordinates before the list is painted, because the rows need its
        // width. The bar stands inside the right edge of the frame.
        MRect bar = Scale(area).Shrunk(2, 2);
        bar = MRect::FromEdges(
            bar.Right() - style.GetDefaultControlSize(VerticalScrollBar).width + 1, bar.top, bar.Right(), bar.Bottom());
        Paint({ .type = ListBox, .state = { .focused = true } }, Scale(area), [&](MDrawer& drawer, MRect client) {
            // Keeps the rows from running under the scroll bar.
            client.width -= bar.width;
            const int box = style.GetMetric(MLayoutSpace::ListBoxItemCheckBoxSize);
            for (int i = 0; i < std::ssize(names); ++i) {
                const MRect row = GetRow(client, i);
                // Set anew for each row, since the state stays in the drawer; only the last row is
                // disabled.
                drawer.SetState({ .enabled = i != 6 });
                // Covers the combinations: row 2 is selected and highlighted, row 3 only selected,
                // row 5 only highlighted, the others neither.
                style.DrawItemBackground(
                    drawer, row, ListBox, { .selected = i == 2 || i == 3, .highlighted = i == 2 || i == 5 });
                style.DrawItemCheckBox(
                    drawer, { row.left + 2, row.top + (row.height - box) / 2, box, box }, MCheckBoxState(i % 3));
                PaintRowText(drawer, row, 18, names[i]);
            }
        });
        // Painted after the list, whose bitmap would otherwise be copied over it.
        Paint({ .type = VerticalScrollBar, .thumb = { bar.height / 10, bar.height / 2 } }, bar);
    }

    void DrawTree(const MRect& area)
    {
        const char* names[] = { "Drums", "Kicks", "Snares", "Guitars", "Voices", "Lead", "Choir" };
        // One entry more than there are names: the loop looks at the depth of the next row, and
        // the final 0 ends the last branch.
        const int depths[] = { 0, 1, 1, 0, 0, 1, 1, 0 };
        Paint({ .type = TreeControl }, Scale(area), [&](MDrawer& drawer, const MRect& client) {
            for (int i = 0; i < std::ssize(names); ++i) {
                const MRect row = GetRow(client, i);
                // The point where the lines meet, half-way down the row: 8 from the left for depth
                // 0 and 24 for depth 1, at 100 %.
                const MPoint joint{ row.left + style.ResizeX(8 + 16 * depths[i]), row.top + row.height / 2 };
                style.DrawItemBackground(drawer, row, TreeControl, { .selected = i == 2, .highlighted = i == 2 });
                if (depths[i] == 0) {
                    // Shown open when the next row is deeper. That holds for Drums and Voices, but
                    // not for Guitars, which another row of depth 0 follows.
                    style.DrawTreeExpander(drawer, { joint.x - 4, joint.y - 4, 10, 10 }, joint, depths[i + 1] == 1);
                } else {
                    // Runs on to the bottom of the row if the next one belongs to the same branch,
                    // and stops at the joint otherwise: past Kicks, but not past Snares.
                    style.DrawTreeLine(
                        drawer, { joint.x, row.top }, { joint.x, depths[i + 1] ? row.Bottom() : joint.y });
                    style.DrawTreeLine(drawer, joint, joint + MPoint{ style.ResizeX(6), 0 });
                }
                PaintRowText(drawer, row, 14 + 16 * depths[i], names[i]);
            }
        });
    }

    void DrawMenu(const MRect& area)
    {
        const std::pair<MStdIcon, const char*> items[]
            = { { MStdIcon::ClipboardCopy, "Copy band" }, { MStdIcon::ClipboardPaste, "Paste band" },
                  { MStdIcon::CheckBoxOn, "Large controls" }, { MStdIcon::CheckBoxOff, "Knobs" },
                  { MStdIcon::Load, "Import" }, { MStdIcon::Save, "Export" }, { MStdIcon::WWW, "Check for updates" } };
        Paint({ .type = Menu }, Scale(area), [&](MDrawer& drawer, const MRect& client) {
            for (int i = 0; i < std::ssize(items); ++i) {
                const MRect row = GetRow(client, i);
                // The last item is disabled; the state has to be set for each row because the
                // drawer keeps it.
                drawer.SetState({ .enabled = i != 6 });
                style.DrawItemBackground(drawer, row, Menu, { .selected = i == 1, .highlighted = i == 1 });
                MContentData::FromImage(items[i].first, MPlacement::Left).Paint(drawer, row);
                PaintRowText(drawer, row, 22, items[i].second);
            }
        });
    }

    void DrawPanels(const MRect& area)
    {
        // Only the corner of the area is used. The widths are fixed below: 200, a gap of 8, and
        // 204 make up the 412 that Draw passes.
        const auto [left, top] = area.Position();
        AddFrame({ .type = Panel, .caption = MCaptionType::Large }, { left, top, 200, 148 }, "Fonts and colours", {});
        // Pairs font i with colour i and names the colour, so both enumerations need at least
        // eight values. Integer division makes two columns of four: sample 5 is at 84, 57 from the
        // corner. The samples overlap, which works as long as the empty look paints nothing of its
        // own over the earlier ones.
        for (int i = 0; i < 8; ++i) {
            MContentData sample = MContentData::FromItemText(GetEnumName(MStdColor(i)));
            sample.font = MStdFont(i);
            sample.colorId = MStdColor(i);
            Add({}, { left + 4 + i / 4 * 80, top + 30 + i % 4 * 27, 110, 36 }, sample);
        }
        AddFrame({ .type = Panel, .caption = MCaptionType::Small }, { left + 208, top, 204, 22 }, "Collapsed",
            { MStdIcon::Collapse });
        AddFrame({ .type = Panel, .caption = MCaptionType::Normal }, { left + 208, top + 28, 204, 70 }, "Dynamics",
            { MStdIcon::Enable, MStdIcon::ClipboardCopy });
        // Lies on the Dynamics panel and therefore has to follow it.
        AddKnob({}, { left + 212, top + 56, 130, 37 }, "Attack", "12 ms", 0.35);
        Add({ .type = Control }, { left + 208, top + 104, 204, 44 });
        Add({ .type = Tracker, .range = { 0.3, 0.7 } }, { left + 220, top + 116, 180, 20 },
            Centered("-30 dB .. -6 dB"));
    }

    void DrawBands(const MRect& area)
    {
        // Ten types for five bands with two buttons each: the second button takes the type five
        // places further on, so band 0 shows lowshelf and highpass.
        const char* types[] = { "lowshelf", "peak", "notch", "bandpass", "highshelf", "highpass", "lowslope", "allpass",
            "highslope", "lowpass" };
        const char* texts[] = { "220.0 Hz", "0.71", "+3.50 dB", "0.00 dB" };
        AddFrame({ .type = Panel, .caption = MCaptionType::Small }, area, "Bands", { MStdIcon::Collapse });
        for (int band = 0; band < 5; ++band) {
            // The third band is shown disabled, with all its controls.
            const MDrawState state{ .enabled = band != 2 };
            const int top = area.top + 27 + band * 24;
            // The pictures are numbered from 1, so band 0 loads "eqeqpoint1".
            Add({ .state = state }, { area.left + 2, top - 2, 30, 24 },
                MContentData::FromImage(
                    LoadBuiltInPicture(MString("eqeqpoint") + MString::FromInt64(band + 1), style)));
            for (int i = 0; i < 2; ++i)
                Add({ .type = Button, .state = state }, { area.left + 34 + 42 * i, top, 38, 20 },
                    MContentData::FromImage(LoadBuiltInPicture(MString("eq") + types[band + 5 * i], style)));
            // Spreads the values between 0 and 1 without a table. The remainder is taken in
            // integers before the division: band 1 with i = 2 gives 13 % 11 = 2, hence 0.2.
            for (int i = 0; i < 4; ++i)
                Add({ .type = Tracker, .state = state, .range = { .end = (band * 3 + i * 5) % 11 / 10.0 } },
                    { area.left + 118 + 201 * i, top, 197, 20 }, Centered(texts[i]));
        }
    }

    // Draws straight onto the sheet instead of through Paint. Only the places are scaled here;
    // each picture keeps the size in which the style returns it.
    void DrawArtwork(MPoint corner)
    {
        MDrawerToMBitmap drawer(bitmap);
        const auto show = [&](const MBitmap& picture, int x, int y) {
            drawer.BitBlt(
                MRect::At({ style.ResizeX(corner.x + x), style.ResizeY(corner.y + y) }, picture.GetSize()), picture);
        };
        // Phone, Exclamation and Hollow are the ends of the three loops, so a value added after
        // one of them is not shown until the loop is changed. Icons stand 27 to a row: number 30
        // is at 110, 34. A third row would start at 62, close to the bitmaps at 72.
        for (int i = 0; i <= int(MStdIcon::Phone); ++i)
            show(style.GetIcon(MStdIcon(i)), 8 + i % 27 * 34, 6 + i / 27 * 28);
        for (int i = 0; i <= int(MStdBitmap::Exclamation); ++i)
            show(style.GetBitmap(MStdBitmap(i)), 4 + i * 44, 72);
        for (int i = 0; i <= int(MStdCursor::Hollow); ++i)
            show(style.GetCursor(MStdCursor(i)).image, 260 + i * 44, 72);
    }

    MTexturedStyle style;
    MBitmap bitmap;
};

// The factor is a text because it goes into the settings as an attribute. The colours are numbered
// from "maincolor0"; those not given keep their defaults, so an empty list shows the usual look.
MBitmap DrawSheet(const char* factor, std::initializer_list<const char*> mainColors = {})
{
    MXMLElement settings = MTexturedStyle::GetDefaultSettings();
    settings.SetAttribute("ResizeX", factor);
    settings.SetAttribute("ResizeY", factor);
    for (int i = 0; const char* color : mainColors)
        settings.SetAttribute(MString("maincolor") + MString::FromInt64(i++), color);
    return Sheet(settings).Draw();
}

const MPicture smallest("style-080", [] { return DrawSheet("0.8"); });
const MPicture usual("style-100", [] { return DrawSheet("1"); });
const MPicture larger("style-150", [] { return DrawSheet("1.5"); });
const MPicture largest("style-200", [] { return DrawSheet("2"); });
// The two hardest choices: the darkest hue, and none at all.
const MPicture blue("style-blue", [] { return DrawSheet("1", { "0000FF", "0000FF", "0000FF", "0000FF" }); });
const MPicture grey("style-grey", [] { return DrawSheet("1", { "000000", "000000", "000000", "000000" }); });

} // namespace
