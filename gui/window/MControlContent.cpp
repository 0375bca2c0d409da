/*
 * Measures and paints a control that shows a piece of content. Both go through GetContent(), so
 * the size that is reported and the picture come from the same data.
 */
#include "gui/window/MControlContent.h"

#include "gui/raster/Blend.h"
#include "gui/style/MDrawerUsingStyle.h"

MControlContent::MControlContent(MControl* parent, MString name, MContentData content)
    : MControl(parent, std::move(name))
    , content(std::move(content))
{
}

// Stores the content and tells OnContentChanged, but marks nothing for painting; SetContentData
// adds that.
void MControlContent::AssignContent(MContentData newContent)
{
    content = std::move(newContent);
    OnContentChanged(content);
}

void MControlContent::SetContentData(MContentData newContent)
{
    AssignContent(std::move(newContent));
    Invalidate();
}

void MControlContent::SetContentSpacing(MSize borders)
{
    content.borders = borders;
    Invalidate();
}

MSize MControlContent::GetContentSize()
{
    const MDrawerUsingStyle drawer = CreateDrawer();
    const MContentData& shown = GetContent();
    const MSize natural = shown.Measure(drawer);
    // Plastic content asks only for its minimal width, since it can wrap; the height for the width
    // it really gets comes from ComputePlasticControlSize.
    return { layout.plastic ? shown.MeasureMinimalWidth(drawer) : natural.width, natural.height };
}

int MControlContent::ComputePlasticControlSize(MAxis given, int extent)
{
    const MDrawerUsingStyle drawer = CreateDrawer();
    return given == MAxis::Horizontal ? GetContent().MeasurePlastic(drawer, extent).height
                                      : GetContent().LayoutParts(drawer, extent);
}

void MControlContent::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    content.LoadFromXml(element);
}

void MControlContent::PaintWindowBitmap(MDrawer& drawer)
{
    // The inverted background replaces the base painting altogether, so no frame or caption is
    // drawn with it.
    if (!invertedBackground) {
        MControl::PaintWindowBitmap(drawer);
        return;
    }
    const MColor color = Inverted(drawer.GetColor(MStdColor::Shape));
    drawer.FillRectangle(MRect::OfSize(GetSize()), Faded(color, drawer.GetEnabledAlpha()));
}

void MControlContent::Paint(MDrawer& drawer)
{
    GetContent().Paint(drawer, GetContentRectangle());
}
