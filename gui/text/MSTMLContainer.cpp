/*
 * Stacks its children from top to bottom: the widest one gives the width, and the heights add up.
 * Arrange has each child store its height through Layout, and Paint reads these heights to place
 * the bands, so a layout must come first.
 */
#include "gui/text/MSTMLContainer.h"

#include "gui/text/MSTMLSize.h"

MSize MSTMLContainer::Measure(const Context& context, int width)
{
    MSize size;
    for (const auto& child : children) {
        const MSize its = child->Measure(context, width);
        size = { std::max(size.width, its.width), LimitExtent(size.height + its.height) };
    }
    return size;
}

int MSTMLContainer::GetMinimalWidth(const Context& context)
{
    int width = 0;
    for (const auto& child : children)
        width = std::max(width, child->GetMinimalWidth(context));
    return width;
}

bool MSTMLContainer::CanWrap() const
{
    return std::ranges::any_of(children, [](const auto& child) { return child->CanWrap(); });
}

int MSTMLContainer::Arrange(const Context& context, int width, int heightLimit)
{
    int used = 0;
    // Each child is offered the height that the earlier ones left: with a limit of 100 and a first
    // child of 30, the second gets 70.
    for (const auto& child : children)
        used = LimitExtent(used + child->Layout(context, width, LimitExtent(heightLimit - used)));
    // Only the container's own height is cut to the limit; the children keep theirs, and Paint
    // uses them in full.
    return std::min(heightLimit, used);
}

void MSTMLContainer::Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted)
{
    int top = LimitExtent(band.top);
    for (const auto& child : children) {
        child->Paint(context, drawer, { band.left, top, band.width, child->GetHeight() }, inverted);
        top = LimitExtent(top + child->GetHeight());
    }
}
