/*
 * Computes where controls stand, from the window down to the innermost control. UpdateNow first
 * settles a control's own rectangles and lets its layouts place the children, then does the same
 * for each visible child. This order matters, because a child's window origin and visible part are
 * derived from its parent's. The hit tests read the rectangles that this pass has stored.
 */
#include "gui/window/MControl.h"

#include "gui/style/MStyle.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

MSize MControl::GetSize() const
{
    // A collapsed size of 0 keeps that dimension: with size 200x100 and collapsed size 0x20, the
    // result is 200x20.
    if (!collapsed)
        return size;
    return { collapsedSize.width != 0 ? collapsedSize.width : size.width,
        collapsedSize.height != 0 ? collapsedSize.height : size.height };
}

void MControl::UpdateCollapsedSize()
{
    if (collapsed)
        collapsedSize = GetStyle().GetCollapsedSize(GetLook());
}

void MControl::Place(const MRect& rectangle)
{
    position = rectangle.Position();
    size = rectangle.Size();
    UpdateWindowPosition();
}

bool MControl::IsLayoutPlaced() const
{
    return holdingLayout != nullptr || (parent != nullptr && parent->clientControl == this);
}

MRect MControl::GetRectangleInParent() const
{
    const MRect own = MRect::At(position, GetSize());
    if (IsWindow() || layout.overlay)
        return own;
    if (IsLayoutPlaced())
        return layout.noLayoutOffset ? own : own.Moved(layout.offset);
    // A free child counts from the parent's client rectangle: position (5, 5) in a client
    // rectangle at (10, 30) gives (15, 35), plus the child's own offset.
    return own.Moved(layout.offset + parent->clientRect.Position());
}

MPoint MControl::GetScreenOrigin() const
{
    return topLevel.GetRectangle().Position() + windowOrigin;
}

MRect MControl::GetContentRectangle() const
{
    return GetStyle().AdjustContentRectangle(GetLook(), innerRect);
}

void MControl::UpdateNow()
{
    if (!topLevel.IsReady())
        return;
    UpdateClientRectangle();
    for (std::size_t i = 0; i < subcontrols.size(); ++i) // arranging may add children
        if (subcontrols[i]->visible)
            subcontrols[i]->UpdateNow();
}

void MControl::UpdateClientRectangle()
{
    UpdateCaptionPanel();
    const MStyle::ClientRectangles rectangles = GetStyle().GetClientRectangles(GetLook());
    innerRect = rectangles.outer;
    clientRect = rectangles.inner;
    AddExtraSize(innerRect, clientRect);
    // Kept before the layouts take their shares, since children that a layout places are clipped
    // to this larger rectangle.
    layoutRect = clientRect;
    UpdateWindowPosition();

    // The layouts must find current collapsed sizes, because GetSize depends on them.
    for (MControl* child : subcontrols)
        child->UpdateCollapsedSize();
    // Each layout gets what the one before it left over, so their order decides who takes space
    // first.
    for (const std::unique_ptr<MLayout>& each : layouts)
        clientRect = each->Arrange(clientRect);
    innerRect = innerRect.Intersected(clientRect);
    if (clientControl != nullptr)
        MLayout::PlaceControl(*clientControl, clientRect);

    UpdateVisibleRect();
}

void MControl::UpdateCaptionPanel()
{
    const auto& update = MWindows::Get().services.updateCaptionPanel;
    if (captionType != MCaptionType::None && update && GetStyle().GetCaptionLayout(GetLook()) != nullptr)
        update(*this);
    else if (captionPanel)
        captionPanel->SetVisible(false);
}

void MControl::UpdateWindowPosition()
{
    windowOrigin = IsWindow() ? MPoint{} : parent->windowOrigin + GetRectangleInParent().Position();
}

void MControl::UpdateVisibleRect()
{
    if (IsWindow()) {
        visibleRect = MRect::OfSize(GetSize());
        return;
    }
    const MRect own = GetRectangleInParent();
    MRect seen = own.Intersected(parent->visibleRect);
    if (!layout.overlay)
        seen = seen.Intersected(IsLayoutPlaced() ? parent->layoutRect : parent->clientRect);
    // Clipping is done in the parent's coordinates, then shifted to the control's own. A 40x20
    // child at (80, 10) in a parent that shows 100x50 from its origin keeps a visible rectangle of
    // 20x20 at (0, 0).
    visibleRect = seen.Moved(-own.Position());
}

bool MControl::HitTestPoint(MPoint point) const
{
    const MPoint own = FromWindow(point);
    return visibleRect.Contains(own) && GetStyle().IsPointInControl(GetLook(), own);
}

MControl* MControl::FindChildAt(MPoint point) const
{
    for (MControl* child : subcontrols)
        if (child->visible && child->HitTestPoint(point))
            return child;
    return nullptr;
}

MControl& MControl::FindDeepestChildAt(MPoint point)
{
    MControl* child = FindChildAt(point);
    // The recursion ends at a control with no child under the point, which returns itself, so
    // there is always a result.
    return child != nullptr ? child->FindDeepestChildAt(point) : *this;
}
