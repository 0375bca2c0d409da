/*
 * Paints a window's stale areas in two walks over its control tree. MarkStale collects areas in
 * dirtyRect, and TakeDirtyAreas turns them into paintRect from the top down. PaintTree then paints
 * parents before children, so that a child can copy its background from a finished picture above
 * it. What was painted goes from the control's picture into the window's bitmap.
 */
#include "gui/window/MRenderer.h"

#include "core/MGuard.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/window/MControl.h"

namespace {

constexpr MColor black = MColor::FromRGB(0);

bool HasPicture(const MControl& control)
{
    return control.GetControlType() != MControlType::Empty;
}

// The nearest control above that paints anything.
MControl* FindBackground(const MControl& control)
{
    MControl* above = control.GetParent();
    while (above != nullptr && !HasPicture(*above))
        above = above->GetParent();
    return above;
}

// With a child at (10, 20) in its parent, the parent's area at (15, 25) becomes (5, 5) in the
// child; the size stays.
MRect Convert(const MRect& area, const MControl& from, const MControl& to)
{
    return MRect::At(to.FromWindow(from.ToWindow(area.Position())), area.Size());
}

} // namespace

MRenderer::MRenderer(MControl& window)
    : window(window)
    , bitmap(std::make_unique<MBitmap>())
{
}

MRenderer::~MRenderer() = default;

void MRenderer::MarkStale(MControl& control, const MRect& area)
{
    // An Empty control paints nothing, so its area is charged to the control that shows through
    // it. With none above, the area stays with the control itself.
    MControl* background = HasPicture(control) ? nullptr : FindBackground(control);
    MControl& painter = background != nullptr ? *background : control;
    painter.dirtyRect = painter.dirtyRect.United(Convert(area, control, painter));
}

const MBitmap& MRenderer::Paint()
{
    // A handler that asks for a painting during one gets the bitmap as it stands, instead of
    // starting a nested walk.
    if (painting)
        return *bitmap;
    if (bitmap->GetSize() != window.GetSize()) {
        bitmap->Create(window.GetSize(), MBitmap::Kind::Surface);
        MarkStale(window, bitmap->GetRect());
    }
    // Has to come before the painting: it empties each dirtyRect it reaches, so clearing them
    // afterwards would lose what handlers have marked meanwhile.
    TakeDirtyAreas(window, {});
    painting = true;
    PaintTree(window);
    painting = false;
    return *bitmap;
}

// Afterwards nothing is dirty, and every control knows what it has to paint: its own changes and what its parent's
// will cover.
void MRenderer::TakeDirtyAreas(MControl& control, const MRect& fromParent)
{
    control.paintRect = std::exchange(control.dirtyRect, {}).United(fromParent).Intersected(control.visibleRect);
    // A hidden child is skipped and keeps its dirtyRect for a later call.
    for (MControl* child : control.subcontrols)
        if (child->visible)
            TakeDirtyAreas(*child, Convert(control.paintRect, control, *child).Intersected(child->visibleRect));
}

void MRenderer::PaintTree(MControl& control)
{
    if (!control.visible || control.GetSize().IsEmpty())
        return;
    // A control that fails leaves its own area as it was, and no other.
    constexpr const char* operation = "MRenderer::PaintControl";
    if (const MRect area = std::exchange(control.paintRect, {}); !area.IsEmpty() && HasPicture(control))
        MGuard(operation, [&] { PaintControl(control, area); });
    // Goes by index and asks for the size anew, since onPainted handlers run during the walk and
    // could change the list.
    for (std::size_t i = 0; i < control.subcontrols.size(); ++i)
        PaintTree(*control.subcontrols[i]);
    MGuard(operation, [&] { control.onPainted.Send({ .sender = &control }); });
}

void MRenderer::PaintControl(MControl& control, const MRect& area)
{
    // Children take their background from anywhere in the picture, so a new one is painted whole.
    const bool isNew = control.picture == nullptr || control.picture->GetSize() != control.GetSize();
    const MRect renewed = isNew ? control.visibleRect : area;
    if (isNew)
        control.picture = std::make_unique<MBitmap>(control.GetSize(), MBitmap::Kind::Surface);
    MBitmap& picture = *control.picture;

    picture.SetClipRect(renewed);
    MDrawerUsingStyle drawer(picture, control.GetStyle(), control.GetLook(), control.font);
    if (!control.options.textShadow)
        drawer.SetTextShadowAlpha(0);
    // The picture above holds that control's own painting without its subcontrols, which go only
    // into the window's bitmap. So the old pixels of this control aren't copied back as its
    // background.
    if (const MControl* above = FindBackground(control); above != nullptr && above->picture != nullptr)
        picture.CopyRectFrom(renewed, *above->picture, Convert(renewed, control, *above).Position());
    else
        drawer.FillRectangle(renewed, black, MColorOp::Copy);

    control.PaintWindowBitmap(drawer);
    if (!control.IsCollapsed())
        control.Paint(drawer);
    // Only the stale area goes out, even when a new picture was painted whole. Children come later
    // and land on top, as this area was passed on to their paintRect.
    bitmap->CopyRectFrom(area.Moved(control.windowOrigin), picture, area.Position());
}
