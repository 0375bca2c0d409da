/*
 * Measures pieces of text and markup and paints each into exactly the area that the measuring
 * gave, so that a disagreement between the two shows as a card that is too small or too large.
 * DrawSheet prepares the style and one drawer, which three functions use in turn, each filling a
 * Column of its own from the top. The state set in the drawer carries over from one function to
 * the next, so whoever changes it has to put it back.
 */
#include "core/text/MFormat.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/text/MContentData.h"
#include "gui/text/Markup.h"
#include "io/xml/MXMLElement.h"
#include "tools/pictures/MPicture.h"

// Labels, menu rows, tables and a help page in the built-in look, each on a card as large as it asks for.

namespace {

// Lays cards down a column.
class Column {
public:
    // Left and width are for 100 % and are scaled here once; from then on place holds pixels. The
    // height in it stays 0 and is not used, as each card brings its own. The drawer is kept by
    // reference and has to outlive the column.
    Column(MDrawer& drawer, int left, int width)
        : drawer(drawer)
        , place{ drawer.ResizeX(left), drawer.ResizeY(8), drawer.ResizeX(width), 0 }
    {
    }

    // Takes the measured size in both directions, so a long line may be wider than the column;
    // nothing here limits it.
    void AddNatural(const MContentData& content) { Add(content, content.Measure(drawer)); }
    // The width is given and only the height is measured for it, which is what makes long texts
    // break into lines.
    void AddWrapped(const MContentData& content)
    {
        Add(content, { place.width, content.MeasurePlastic(drawer, place.width).height });
    }
    // The height is for 100 % and needs scaling, unlike the measured sizes above, which are used
    // as they are.
    void AddInHeight(const MContentData& content, int height) { Add(content, { place.width, drawer.ResizeY(height) }); }

private:
    void Add(const MContentData& content, MSize size)
    {
        const MRect card = MRect::At(place.Position(), size);
        drawer.FillRectangle(card, MColor::FromRGB(0xFFFEFC));
        content.Paint(drawer, card);
        // Moves on by the height of the card and a gap, so the next card starts below this one
        // whatever its size.
        place.top += size.height + drawer.ResizeY(6);
    }

    MDrawer& drawer;
    MRect place;
};

// Stands before the picture constants because objects in one source file are initialised from top
// to bottom, so it is ready whenever they draw.
const MString sentence = "The quick brown fox jumps over the lazy dog, and then it runs away into the woods.";

void DrawLabels(MDrawer& drawer)
{
    Column column(drawer, 8, 250);
    // Two texts in four fonts make eight cards, with signs, arrows, Greek and Cyrillic letters
    // among them.
    for (const char16_t* text : { u"1250 Hz  −4.50 dB  Q 0.71  ±12 ∞ 90° µs", u"● ← ↑ → ↓ … “Größe” – Ωμέγα Частота" })
        for (const MStdFont font : { MStdFont::Normal, MStdFont::Bold, MStdFont::Italic, MStdFont::Small }) {
            MContentData label = MContentData::FromText(text);
            label.font = font;
            column.AddNatural(label);
        }
    for (const MTextFlags flags : { MTextFlags::LeftTop, MTextFlags::Center, MTextFlags::Right, MTextFlags::Justify })
        column.AddWrapped(MContentData::FromText(sentence, flags));

    using enum MContentArrangement;
    for (const MContentArrangement arrangement : { ImageLeft, ImageRight, ImageAbove, ImageBelow })
        column.AddNatural(MContentData::FromTextAndImage("Save", MStdIcon::Save, arrangement));
    column.AddWrapped(MContentData::FromTextAndImage(sentence, MStdBitmap::Exclamation));
    // The disabled look comes from the drawer and not from the content, so it holds for all cards
    // until it is set back below. Without that, the tables and the help page would be disabled
    // too.
    drawer.SetState({ .enabled = false });
    for (const MAlignment alignment : { MAlignment::Center, MAlignment::RightBottom }) {
        MContentData label = MContentData::FromTextAndImage("Disabled", MStdIcon::Delete);
        label.alignment = alignment;
        // A height of its own, not the measured one, so that there can be room in which the
        // alignment makes a difference.
        column.AddInHeight(label, 32);
    }
    drawer.SetState({ .enabled = true });
}

void DrawRowsAndTables(MDrawer& drawer)
{
    Column column(drawer, 270, 250);
    // Puts the text into the markup as it is, so plain text has to be escaped by the caller. The
    // first row below does so, because its "<" and "&" would otherwise count as markup; the second
    // passes tags on purpose.
    const auto menuRow = [](const char* icon, const MString& text) {
        MContentData row
            = MContentData::FromStml(Format("<tr height=100%><td valign=center width=MaxStdIconSizeX "
                                            "fillalpha=10 padding=3><img icon={0}></td><td valign=center>{1}</td></tr>",
                icon, text));
        // Without borders the table fills the card right to its edges, as a menu row does.
        row.borders = MSize{};
        return row;
    };
    column.AddWrapped(menuRow("load", EscapeMarkup("I <3 you & \"your\" bass")));
    column.AddWrapped(menuRow("process", "<p><b>Randomize</b><p>Chooses new values for all bands."));
    // Each string is read as a text of its own. Several end with tags still open, so they also
    // show how the markup reader copes with that.
    for (const char* markup : {
             "<hline>",
             "<l4>Huge</l4> <l3>Title</l3> <l2>Head</l2> <l1>Sub</l1> text <s>small",
             "<cred>red</cred> <cgreen>green</cgreen> <cblue>blue</cblue> <cdark>dark</cdark> <alpha value=128>faint"
             "</alpha> <ci> inverse </ci> <img icon=ok> icon",
             "<center invert=1><b>Inverted paragraph",
             "<center fill=F8D08A>Filled paragraph",
             "<tr border=1 borderalpha=40 cellspaces=1><td fillalpha=14><b>Band<td fillalpha=14><right>Hz"
             "<td fillalpha=14>dB</b></tr><tr><td><left>Low shelf<td><right>120<td>+3.0</tr>"
             "<tr><td><left>Peak<td><right>1250<td>-4.5</tr>",
             "<tr><td autosize=1 valign=center><rectangle width=12 height=12 color=2779C4>Blue<td valign=center>"
             "<indicator width=100% height=14 value=0.8 middle=0.5 color=F3B13C bordercolor=77726A></tr>",
             "<li size=1><left>First, which is long enough to need more than one line<li>Inside it<li size=3>Deeper"
             "</li></li></li><li size=1>Second</li>",
         })
        column.AddWrapped(MContentData::FromStml(markup));
}

void DrawHelpPage(MDrawer& drawer)
{
    // The tagsets at the start define name, value and example in terms of other tags, so they have
    // to precede the paragraphs that use them.
    Column(drawer, 532, 360)
        .AddWrapped(MContentData::FromStml(
            "<tagset name=name><b><cred></tagset><tagset name=value><cgreen></tagset><tagset name=example><i></tagset>"
            "<p><l2>Band settings</l2><hline hspace=0 vspace=4>"
            "<p><name>Dynamics</name> sets how far the gain of the band follows the level of the sound in it. Negative "
            "values make loud passages softer, as a compressor does; <value>0 dB</value> leaves the band static. "
            "<example>To tame harsh vocals, try -6 dB at 3 kHz.</example>"
            "<p><p><name><img icon=enable> button</name> enables the dynamic processing.<p><p><l1>Using the "
            "control</l1>"
            "<li><value>Drag</value> with the left button to change the value; hold Ctrl for fine steps.</li>"
            "<li>The <value>right button</value> goes back to the default.</li>"));
}

MBitmap DrawSheet(double scale)
{
    MXMLElement settings = MTexturedStyle::GetDefaultSettings();
    settings.SetDoubleAttribute("ResizeX", scale);
    settings.SetDoubleAttribute("ResizeY", scale);
    MTexturedStyle style;
    style.LoadDefinition();
    style.LoadColorsAndSize(settings);
    // Loaded a second time because the colours and the size have been set since the first;
    // anything the definition took from them would otherwise still be the earlier values.
    style.LoadDefinition();

    // Resize knows the scale only after the settings are loaded. The three columns end at 892 of
    // the 900.
    MBitmap sheet(style.Resize({ 900, 604 }), MBitmap::Kind::Surface);
    sheet.Fill(MColor::FromRGB(0xEBE8E2));
    MDrawerUsingStyle drawer(sheet, style, { .type = MControlType::Static, .state = { .enabled = true } });
    DrawLabels(drawer);
    DrawRowsAndTables(drawer);
    DrawHelpPage(drawer);
    return sheet;
}

const MPicture text("text", [] { return DrawSheet(1); });
const MPicture largeText("text-200", [] { return DrawSheet(2); });

} // namespace
