/*
 * Puts an inset of padding and border around what MSTMLContainer measures, arranges and paints.
 * The widths and height limits that come in include the inset: it is taken off before the
 * container is asked, and added to the answer.
 */
#include "gui/text/MSTMLTableCell.h"

#include "gui/text/MSTMLAttributes.h"

void MSTMLTableCell::Read(const MSTMLAttributes& attributes)
{
    attributes.Read("width", width);
    attributes.Read("valign", verticalAlignment);
    attributes.Read("padding", padding);
    attributes.Read("autosize", autosize);
    attributes.Read("border", background.border);
    attributes.Read("borderalpha", background.borderAlpha); // decimal, unlike that of a row
    background.ReadFill(attributes);
}

void MSTMLTableCell::MakeBulletCell()
{
    autosize = true;
    verticalAlignment = MVerticalObjectLayout::Center;
}

int MSTMLTableCell::GetFixedWidth(const Context& context)
{
    if (!autosize)
        return width.GetWidth(context.style) + 2 * GetInset();
    // An unmeasured cell holds pass 0, so real passes need other numbers. Content 30 wide with an
    // inset of 2 is kept as 34 and returned as 38.
    if (naturalWidthPass != context.pass) {
        naturalWidth = Measure(context, unlimitedExtent).width;
        naturalWidthPass = context.pass;
    }
    return naturalWidth + 2 * GetInset(); // once more: that is the air between a bullet and its text
}

MSize MSTMLTableCell::Measure(const Context& context, int outerWidth)
{
    const int insets = 2 * GetInset();
    return MSTMLContainer::Measure(context, outerWidth - insets) + MSize{ insets, insets };
}

int MSTMLTableCell::GetMinimalWidth(const Context& context)
{
    // A width in percent counts as 0 here, as no whole is passed.
    return std::max(MSTMLContainer::GetMinimalWidth(context), width.GetWidth(context.style)) + 2 * GetInset();
}

int MSTMLTableCell::Arrange(const Context& context, int outerWidth, int heightLimit)
{
    const int insets = 2 * GetInset();
    return MSTMLContainer::Arrange(context, outerWidth - insets, heightLimit - insets) + insets;
}

void MSTMLTableCell::Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted)
{
    inverted = background.Paint(drawer, band, inverted);
    MRect inner = band.Shrunk(GetInset(), GetInset());
    const int contentHeight = GetHeight() - 2 * GetInset();
    // Lines up the middle pixels: in a height of 11, content of height 6 moves down by 5 - 2 = 3.
    // Content that is too tall starts at the top.
    if (verticalAlignment == MVerticalObjectLayout::Center)
        inner.top += std::max(0, (inner.height - 1) / 2 - (contentHeight - 1) / 2);
    else if (verticalAlignment == MVerticalObjectLayout::Bottom)
        inner.top += std::max(0, inner.height - contentHeight);
    MSTMLContainer::Paint(context, drawer, inner, inverted);
}
