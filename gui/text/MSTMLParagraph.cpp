/*
 * Collects styled runs while the markup is parsed, and breaks them into lines for measuring and
 * painting. An object is a run of one blank that carries it, so text and objects pass through the
 * line breaker as one sequence. Measure and Paint give the breaker the same runs and flags, so
 * equal widths give equal lines. Paint skips the lines out of sight and has RunPainter draw the
 * others.
 */
#include "gui/text/MSTMLParagraph.h"

#include "gui/draw/MLineBreaker.h"
#include "gui/raster/Blend.h"
#include "gui/text/MSTMLAttributes.h"
#include "gui/text/MSTMLRunCursor.h"
#include "gui/text/TextColors.h"

namespace {

using Lines = MLineBreaker<MSTMLRunCursor>;

// Paints the characters and objects of a paragraph one by one, and works out the colours once a run.
class RunPainter {
public:
    // `paragraphInverted` is the state around the paragraph, and `contentInverted` the one on top
    // of its background.
    RunPainter(const MSTMLPaintContext& context, MDrawer& drawer, bool paragraphInverted, bool contentInverted)
        : context(context)
        , drawer(drawer)
        , paragraphInverted(paragraphInverted)
        , contentInverted(contentInverted)
    {
    }

    void Paint(const MSTMLRunCursor& cursor, const MRect& cell, int ascent)
    {
        // Runs are told apart by address, which works because they don't change during painting.
        if (run != &cursor.GetRun())
            Enter(cursor.GetRun());
        if (run->style.inverse)
            drawer.FillRectangle(cell, GetInk(drawer, MStdColor::Text, paragraphInverted));
        if (run->object)
            run->object->Paint(
                context, drawer, MRect::At(cell.Position(), { cursor.Get().advance, cell.height }), contentInverted);
        else
            drawer.DrawGlyph(cursor.GetFont().GetGlyph(cursor.GetCharacter()), { cell.left, cell.top + ascent }, color);
    }

private:
    void Enter(const MSTMLRun& next)
    {
        run = &next;
        color = Faded(run->style.color ? GetLetterColor(drawer, *run->style.color) : context.color, run->style.alpha);
        // Two inversions cancel out: an inverse run on inverted content keeps its colour.
        if (run->style.inverse != contentInverted)
            color = InvertBrightness(color);
    }

    const MSTMLPaintContext& context;
    MDrawer& drawer;
    bool paragraphInverted;
    bool contentInverted;
    const MSTMLRun* run = nullptr;
    MColor color;
};

} // namespace

MSTMLParagraph::MSTMLParagraph(MTextFlags flags, const MSTMLRun::Style& style)
    : flags(flags)
{
    // The first run exists from the start, so the other methods can use front() and back() without
    // a check.
    runs.emplace_back().style = style;
}

void MSTMLParagraph::Read(const MSTMLAttributes& attributes)
{
    bool singleLine = !CanWrap();
    attributes.Read("singleline", singleLine);
    // Justify is the only earlier flag that is carried over; the line mode is set anew.
    flags = (flags & MTextFlags::Justify) | (singleLine ? MTextFlags::SingleLine : MTextFlags::LeftTop);
    background.ReadFill(attributes);
}

void MSTMLParagraph::StartRun(const MSTMLRun::Style& style)
{
    // A last run without text is reused, so several style changes in a row leave no empty runs
    // behind.
    if (!runs.back().text.IsEmpty())
        runs.emplace_back();
    runs.back().style = style;
}

void MSTMLParagraph::Append(MString text)
{
    // The first run is empty only until something is appended. An object fills it with its blank,
    // so blanks after a leading object are kept.
    if (runs.front().text.IsEmpty())
        text.TrimLeft();
    runs.back().text += text;
}

void MSTMLParagraph::Append(std::unique_ptr<MSTMLObject> object)
{
    // The style is copied because StartRun may grow the vector, which would leave a reference into
    // it dangling.
    const MSTMLRun::Style style = runs.back().style;
    StartRun(style);
    // The blank is also what makes the second StartRun open a new run instead of restyling the
    // object's.
    runs.back().text = " ";
    runs.back().object = std::move(object);
    StartRun(style);
}

MSize MSTMLParagraph::Measure(const Context& context, int width)
{
    MSize size = Lines({ context, runs }, width, flags).MeasureLines();
    // Without any line height, the font of the first run decides.
    if (size.height == 0)
        size.height = context.style.GetFont(runs.front().style.font.value_or(context.font)).GetLineHeight();
    return size;
}

int MSTMLParagraph::GetMinimalWidth(const Context& context)
{
    return Lines::MeasureWidestWord({ context, runs }, flags);
}

void MSTMLParagraph::Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted)
{
    // The background is painted while the arguments are evaluated, so it lies beneath the text.
    RunPainter painter(context, drawer, inverted, background.Paint(drawer, band, inverted));
    const MRect clip = drawer.GetClipRect();
    Lines lines({ context, runs }, band.width, flags);
    for (int top = band.top; top <= band.Bottom() && lines.NextLine(); top += lines.GetLine().height) {
        // Most of a long page is scrolled out of sight. Accents and tails may reach into the neighbouring lines.
        const Lines::Line& line = lines.GetLine();
        if (top - line.height > clip.Bottom())
            break;
        // The loop's own step moves `top` on, so skipped lines still take up their height.
        if (top + 2 * line.height < clip.top)
            continue;
        lines.PlaceLine([&](const MSTMLRunCursor& cursor, int x, int advance) {
            painter.Paint(cursor, { band.left + x, top, advance, line.height }, line.ascent);
        });
    }
}
