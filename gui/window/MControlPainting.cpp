/*
 * Marks areas of controls for painting, and draws a control's frame and caption in the style of
 * its window. InvalidateRect keeps only the visible part, marks it stale in the renderer and
 * passes it on to the system window. For painting, GetLook gathers type, size and state, from
 * which the style chooses the colours, the frame and the caption layout.
 */
#include "gui/window/MControl.h"

#include "gui/draw/MClipScope.h"
#include "gui/draw/TextLayout.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/style/MStyle.h"
#include "gui/text/MContentData.h"
#include "gui/window/MSystemWindow.h"
#include "gui/window/MTopLevel.h"

namespace {

// Centres the caption's text in the whole bar, as far as the buttons allow.
MRect CenterCaption(const MRect& bar, const MRect& free, int width)
{
    if (width >= free.width)
        return free;
    // With a bar 200 wide from 0, its first 140 free and a text of 100, the centre asks for 50 but
    // the limit is 40, so the text starts at 40. The return above also keeps the upper limit from
    // falling below the lower one, which std::clamp requires.
    const int left = std::clamp(bar.left + (bar.width - width) / 2, free.left, free.Right() + 1 - width);
    return MRect::FromEdges(left, free.top, free.Right(), free.Bottom());
}

} // namespace

void MControl::InvalidateRect(const MRect& area)
{
    const MRect seen = area.Intersected(visibleRect);
    if (!topLevel.IsReady() || seen.IsEmpty() || !IsShown())
        return;
    MRenderer::MarkStale(*this, seen);
    // The renderer takes the area in the control's coordinates, the system window in those of the
    // window.
    if (MSystemWindow* systemWindow = topLevel.GetSystemWindow())
        systemWindow->InvalidateRectangle(seen.Moved(windowOrigin));
}

// Invalidates the control's area in its parent, before the control uncovers some of it.
void MControl::InvalidateInParent()
{
    // The difference of the origins leads into the parent's coordinates: a control at 50 under a
    // parent at 30 moves its area by 20.
    if (parent != nullptr && visible)
        parent->InvalidateRect(visibleRect.Moved(windowOrigin - parent->windowOrigin));
}

void MControl::Repaint()
{
    if (!topLevel.IsReady())
        return;
    if (IsWindow()) {
        topLevel.Redraw();
    } else if (visible) {
        UpdateNow();
        Invalidate();
    }
}

void MControl::UpdateWindowNow()
{
    if (topLevel.IsReady() && topLevel.GetSystemWindow() != nullptr)
        topLevel.GetSystemWindow()->UpdateWindow();
}

MStyle& MControl::GetStyle() const
{
    return topLevel.GetStyle();
}

MDrawState MControl::GetDrawState() const
{
    return { .enabled = IsEnabled(),
        .focused = IsFocusedControl(),
        .highlighted = options.stateLook && IsHovered(),
        .clicked = options.showPressed && pressed.left };
}

MControlLook MControl::GetLook() const
{
    // flipColors reverses whatever the control would have, so with inverted colours it gives the
    // normal ones.
    return { .type = type,
        .caption = captionType,
        .size = GetSize(),
        .state = GetDrawState(),
        .windowBorder = options.windowBorder,
        .resizable = IsWindow() && topLevel.IsResizable(),
        .invertedColors = HasInvertedColors() != options.flipColors };
}

bool MControl::HasInvertedColors() const
{
    // If the style has no answer for this type, the nearest ancestor with one decides; without
    // any, nothing is inverted.
    const std::optional<bool> inverts = GetStyle().InvertsColors(type);
    return inverts ? *inverts : parent != nullptr && parent->HasInvertedColors();
}

MColor MControl::GetColor(MStdColor color) const
{
    return GetStyle().GetColor(color, GetLook());
}

int MControl::ScaleX(int designed) const
{
    return GetStyle().ResizeX(designed);
}

int MControl::ScaleY(int designed) const
{
    return GetStyle().ResizeY(designed);
}

MDrawerUsingStyle MControl::CreateDrawer() const
{
    return MDrawerUsingStyle(GetStyle(), GetLook(), font);
}

void MControl::PaintWindowBitmap(MDrawer& drawer)
{
    // The image stands for the whole window, so neither frame nor caption is drawn over it.
    if (const MBitmap* image = IsWindow() ? topLevel.options.fixedImage : nullptr) {
        drawer.BitBlt(image->GetRect(), *image, {}, 255, MColorOp::Copy);
        return;
    }
    GetStyle().PaintControl(GetLook(), drawer);
    if (captionType != MCaptionType::None)
        PaintCaptionText(drawer);
}

void MControl::PaintCaptionText(MDrawer& drawer) const
{
    const MCaptionLayout* captionLayout = GetStyle().GetCaptionLayout(GetLook());
    if (captionLayout == nullptr)
        return;
    const MRect bar = captionLayout->GetContentRectangle(GetSize().width);
    const MRect free = captionPanel ? captionPanel->clientRect.Moved(captionPanel->position) : bar;
    const auto getArea = [&](int width) {
        const MRect area = captionLayout->centerText ? CenterCaption(bar, free, width) : free;
        return area.Moved({ 0, captionLayout->textOffset });
    };
    const MColor color = GetStyle().ApplyStateAlpha(captionLayout->textColor, drawer.GetState());

    if (captionContent != nullptr) {
        // A copy, because the font and the state's colour apply to this drawing alone and must not
        // stay in the stored content.
        MContentData content = *captionContent;
        content.font = captionLayout->font;
        content.color = color;
        content.Paint(drawer, getArea(content.Measure(drawer).width));
        return;
    }
    const MFont& captionFont = drawer.GetFont(captionLayout->font);
    const MRect area = getArea(MeasureTextExtent(captionFont, caption, unlimitedExtent, MTextFlags::Caption).width);
    // A text wider than the free area isn't centred, and the clip cuts off what would run under
    // the buttons.
    const MClipScope besideButtons(drawer, { free.left, 0, free.width, GetSize().height });
    drawer.AlignedTextOut(captionFont, area, caption, MTextFlags::Caption, color, captionLayout->textOp);
}
