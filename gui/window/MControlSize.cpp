/*
 * Works out how large controls have to be and resizes them, children before parents.
 * ComputeLayoutMinimalSize starts RunSizePass, which asks ComputeOuterSize what each control
 * needs: the strips of its layouts, the room between them and the frame around both. AdaptSizeTree
 * goes in the same order, but measures current sizes and only lets controls grow. A plastic
 * control trades width for height, so it is asked for one extent with the other given.
 */
#include "gui/window/MControl.h"

#include "core/NotImplemented.h"
#include "gui/style/MStyle.h"
#include "gui/window/MTopLevel.h"

#include <cmath>

namespace {

int GetGrowth(MSize from, MSize to)
{
    return to.width - from.width + to.height - from.height;
}

// 1 for a size of the wanted shape, and more the further it is off to either side.
double GetDeviation(MSize size, double aspect)
{
    // For an aspect of 2, 200x100 gives 1 and 100x100 gives 2, while 400x100 gives 0.5 and is
    // turned into 2 as well. Extents below 1 count as 1, so that nothing is divided by zero.
    const double deviation = std::max(size.height, 1) * aspect / std::max(size.width, 1);
    return std::max(deviation, 1 / deviation);
}

} // namespace

void MControl::SetSize(MSize newSize)
{
    if (size == newSize)
        return;
    // Before the size changes, so that the area which a shrinking control gives up is painted too.
    InvalidateInParent();
    const MSize before = std::exchange(size, newSize);
    (IsLayoutPlaced() ? parent : this)->Repaint();
    if (IsWindow() && topLevel.GetSystemWindow() != nullptr) {
        topLevel.UpdateSystemSize();
        OnResize(before, newSize);
    }
}

void MControl::ApplyStyleDefaultSize()
{
    size = GetStyle().GetDefaultControlSize(type);
    minimalSize = {};
}

void MControl::ApplyStyleDefaultSizeTree()
{
    if (IsLayoutPlaced() && layout.styleSized)
        size = GetStyle().GetDefaultControlSize(type);
    for (MControl* child : subcontrols)
        child->ApplyStyleDefaultSizeTree();
}

void MControl::ComputeLayoutMinimalSize()
{
    const MSize before = size;
    bool anyChanged;
    {
        const MTopLevel::Pause pause(topLevel); // or every change of size would arrange its parent
        anyChanged = RunSizePass();
    }
    // If this control has a new size its parent is affected; if only something below it has,
    // repainting itself is enough.
    if (anyChanged)
        (size != before && !IsWindow() ? parent : this)->Repaint();
}

// Runs the size pass over the subtree; true when a size has changed.
bool MControl::RunSizePass()
{
    bool anyChanged = false;
    // Children go first, as the needs of this control are measured from their new sizes.
    for (std::size_t i = 0; i < subcontrols.size(); ++i)
        anyChanged |= subcontrols[i]->RunSizePass();
    UpdateCollapsedSize();

    MSize minimum = ComputeOuterSize(MLayout::Measure::Minimal);
    // With keepMinimalSize the stored minimum wins over the computed one. Without
    // autoDetectMinimalSize the computed one is used for the size below, but minimalSize stays as
    // it was set.
    if (layout.autoDetectMinimalSize && layout.keepMinimalSize)
        minimum = minimalSize;
    else if (layout.autoDetectMinimalSize)
        minimalSize = minimum;
    if (layout.ratiosFromMinimalSize)
        layout.ratio = { minimalSize.width, minimalSize.height };
    if (!layout.styleSized || layout.overlay)
        return anyChanged;

    // A size of 80x20 with a minimum of 50x30 becomes 50x30 if sizeIsMinimal is set, else 80x30.
    MSize wanted = layout.sizeIsMinimal ? minimum : size.AtLeast(minimum);
    if (IsWindow() && !topLevel.options.keepWindowSize) {
        // Where nothing in the window can stretch, extra room would be of no use, so that
        // direction goes back to the minimum.
        const MStretchFlags stretches = GetStretchFlags();
        wanted = { stretches.horizontal ? wanted.width : minimum.width,
            stretches.vertical ? wanted.height : minimum.height };
    }
    anyChanged |= wanted != size;
    SetSize(wanted);
    return anyChanged;
}

void MControl::AdaptSize()
{
    minimalSize = ComputeOuterSize(MLayout::Measure::Current);
    SetSize(size.AtLeast(minimalSize));
}

void MControl::AdaptSizeTree()
{
    for (std::size_t i = 0; i < subcontrols.size(); ++i)
        subcontrols[i]->AdaptSizeTree();
    if (layout.adaptSize)
        AdaptSize();
}

MSize MControl::ComputeOuterSize(MLayout::Measure measure)
{
    const MStyle& style = GetStyle();
    const bool minimal = measure == MLayout::Measure::Minimal;

    // The layouts take their strips.
    MSizeNeeds needs;
    if (layout.layoutsCount || !minimal)
        for (const std::unique_ptr<MLayout>& each : layouts)
            each->ComputeSize(needs, measure);

    // Between them there is room for the client control, the free children and the content.
    MSize rest = needs.rest.AtLeast(style.Resize(layout.minimalClientSize));
    if (layout.isForText)
        rest.width = std::max(rest.width, style.ResizeForText(layout.minimalClientSize.width));
    const bool hasClient = AddClientNeeds(rest, measure);
    const bool hasFreeChildren = AddFreeChildrenNeeds(rest);
    if (layout.plasticAdaptSize)
        rest = FitPlasticAspect(rest);
    else
        rest = rest.AtLeast(minimal ? GetContentSize() : GetMinimalContentSize());

    // The frame goes around both.
    MSize client = needs.consumed + rest;
    if (!hasClient && !hasFreeChildren)
        client = client - needs.trailStart - needs.trailEnd;
    const MControlLook look = GetLook();
    // The style's least client size applies before the frame is added, so it holds for the inside
    // alone.
    return style.ClientToControlSize(look, client.AtLeast(style.GetMinimalClientSize(look)));
}

bool MControl::AddClientNeeds(MSize& rest, MLayout::Measure measure)
{
    if (clientControl == nullptr || !clientControl->visible)
        return false;
    MControl& client = *clientControl;
    if (client.layout.plastic) {
        // Fix the height or the width first, whichever makes this control grow less.
        const auto [width, height] = rest.AtLeast(client.minimalSize);
        const MSize heightFirst = rest.AtLeast({ client.ComputePlasticExtent(MAxis::Vertical, height), height });
        const MSize widthFirst = rest.AtLeast({ width, client.ComputePlasticExtent(MAxis::Horizontal, width) });
        // If 100x50 has to become 140x50 or 100x80, the growth is 40 against 30, so 100x80 is
        // taken.
        rest = GetGrowth(rest, heightFirst) < GetGrowth(rest, widthFirst) ? heightFirst : widthFirst;
    } else {
        rest = rest.AtLeast(measure == MLayout::Measure::Minimal ? client.minimalSize : client.GetSize());
    }
    rest = rest + MSize{ 2 * client.layout.border.x, 2 * client.layout.border.y };
    return true;
}

bool MControl::AddFreeChildrenNeeds(MSize& rest) const
{
    if (!layout.childrenExtentCount)
        return false;
    bool any = false;
    for (const MControl* child : subcontrols) {
        // Children placed by a layout are accounted for elsewhere, and overlays claim no room.
        if (!child->visible || child->IsLayoutPlaced() || child->layout.overlay)
            continue;
        // Reaches to the child's far edges: one at 10 that is 30 wide needs 40.
        rest = rest.AtLeast(MSize{ child->position.x, child->position.y } + child->GetSize());
        any = true;
    }
    return any;
}

// Narrows in on the shape of the screen from both ends: as wide as the screen, and as narrow as the content can be.
MSize MControl::FitPlasticAspect(MSize minimum)
{
    constexpr int steps = 5;
    const MSize screen = topLevel.GetWorkArea().Size();
    const double aspect = double(screen.width) / std::max(screen.height, 1) * layout.aspectRatio;
    // Asks for the height at this width, and then for the width at that height, so that width
    // which saves no height is dropped.
    const auto wrapAt = [&](int width) {
        const int height = ComputePlasticControlSize(MAxis::Horizontal, width);
        return MSize{ ComputePlasticControlSize(MAxis::Vertical, height), height };
    };

    layout.plastic = true; // so that the content tells its least width
    const int minimalWidth = std::max(GetContentSize().width, 1);
    MSize narrow = { minimalWidth, ComputePlasticControlSize(MAxis::Horizontal, minimalWidth) };
    MSize wide = wrapAt(GetStyle().RemoveBorders(GetLook(), screen).width);
    for (int step = 0; step < steps; ++step) {
        // The geometric mean of the widths: between 100 and 400 it tries 200. The result replaces
        // the end on its own side of the wanted shape, so the two close in on it.
        const MSize middle = wrapAt(static_cast<int>(std::sqrt(double(wide.width) * narrow.width)));
        (middle.width < middle.height * aspect ? narrow : wide) = middle;
    }
    layout.plastic = false;
    // Takes whichever end comes closer to the shape, but never less than the other needs in
    // minimum.
    return minimum.AtLeast(GetDeviation(narrow, aspect) < GetDeviation(wide, aspect) ? narrow : wide);
}

MStretchFlags MControl::GetStretchFlags() const
{
    MStretchFlags flags;
    if (clientControl != nullptr && clientControl->visible)
        flags = clientControl->GetStretchFlags();
    // Adds up what the client control and the layouts allow, and asks no further layout once both
    // directions stretch.
    for (const std::unique_ptr<MLayout>& each : layouts)
        if (flags != MStretchFlags::Both())
            flags |= each->GetStretchFlags();
    return flags;
}

int MControl::ComputePlasticControlSize(MAxis, int)
{
    // Reached when a control is measured as plastic without overriding this.
    ThrowNotImplemented("compute plastic control size");
}

int MControl::ComputePlasticExtent(MAxis given, int extent)
{
    // Bordering an empty size gives the frame alone. With a frame of 10x6 and a given width of
    // 100, the content is asked about 90; if it answers 40, the height is 46.
    const MSize frame = GetStyle().AddBorders(GetLook(), {});
    return ComputePlasticControlSize(given, extent - Along(given, frame)) + Along(Across(given), frame);
}
