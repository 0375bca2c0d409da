/*
 * Turns the children of a description element into layouts and controls, looking each name up
 * first in the fixed table of layouts and then among the creators registered in MWindows. A
 * layout's element is walked with the same parent control, so the controls inside it become that
 * control's children and are then placed in its newest layout. CreateChildren doesn't count
 * anything, so the limits hold only for a description that has gone through CheckBounds, which
 * walks it without building.
 */
#include "gui/window/MXmlLoader.h"

#include "core/text/Translate.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutCorner.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "io/xml/MXMLElement.h"

namespace {

struct LayoutCreator {
    const char* name;
    MLayout& (*create)(MControl& owner);
};

template <typename Layout>
MLayout& CreateLayout(MControl& owner)
{
    return owner.AddLayout<Layout>();
}

constexpr LayoutCreator layoutCreators[] = {
    { "grid", CreateLayout<MLayoutGrid> },
    { "top", CreateLayout<MLayoutTop> },
    { "left", CreateLayout<MLayoutLeft> },
    { "right", CreateLayout<MLayoutRight> },
    { "bottom", CreateLayout<MLayoutBottom> },
    { "corner", CreateLayout<MLayoutCorner> },
    { "vertical", CreateLayout<MLayoutVertical> },
    { "horizontal", CreateLayout<MLayoutHorizontal> },
    { "overlay", CreateLayout<MLayoutSwitch> },
    { "occupyborder", CreateLayout<MLayoutOccupyBorder> },
};

template <typename Creator>
const Creator* FindCreator(std::span<const Creator> creators, const MXMLElement& element)
{
    for (const Creator& creator : creators)
        if (element.GetName().EqualsNoCase(creator.name))
            return &creator;
    return nullptr;
}

void CountElements(const MXMLElement& element, int level, int& count)
{
    // The count runs through the whole walk, the level only down one branch. The root is element 1
    // at level 1, so a chain of 64 elements passes and the 65th raises before the recursion gets
    // deeper.
    if (++count > MXmlLoader::maximalElements || level > MXmlLoader::maximalLevels)
        throw MException(Translate("The description of the window is too large."));
    for (const MXMLElement& child : element)
        CountElements(child, level + 1, count);
}

} // namespace

void MXmlLoader::CheckBounds(const MXMLElement& description)
{
    int count = 0;
    CountElements(description, 1, count);
}

void MXmlLoader::CreateChildren(MControl& control, const MXMLElement& element, Placing placing)
{
    for (const MXMLElement& child : element) {
        if (const auto* layoutCreator = FindCreator<LayoutCreator>(layoutCreators, child)) {
            layoutCreator->create(control).LoadFromXml(child);
            CreateChildren(control, child, Placing::InLayout);
        } else if (const Creator* creator = FindCreator(MWindows::Get().services.controlCreators, child)) {
            MControl& created = creator->create(control);
            created.LoadFromXml(child);
            // A control that is the parent's client control once it has loaded stays out of the
            // layout, even when its element stands inside one.
            if (placing == Placing::InLayout && &created != control.GetClientControl()) {
                // A caller that passes InLayout must have added a layout before, as the recursion
                // above does; otherwise back() has nothing to return.
                MLayout& newest = *control.GetLayouts().back();
                newest.AddControl(created);
                newest.LoadControlAttributes(created, child);
            }
        }
    }
}
