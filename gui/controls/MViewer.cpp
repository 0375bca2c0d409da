#include "gui/controls/MViewer.h"

#include "gui/controls/MScrollBar.h"
#include "gui/controls/MStaticMultiLine.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"

#include <cmath>

namespace {

// The size for the text: about the shape of `target`, and no larger.
MSize FitText(const MContentData& content, const MDrawer& drawer, MSize target)
{
    MSize size = content.Measure(drawer);
    if (size.width > target.width)
        size = content.MeasurePlastic(drawer, target.width);
    if (size.height > target.height)
        return { size.width, target.height };
    const int width = int(std::sqrt(double(size.height) * size.width * target.width / target.height));
    size = content.MeasurePlastic(drawer, std::max(target.width / 4, width));
    return { size.width, std::min(size.height, target.height) };
}

} // namespace

MViewer::MViewer(MControl* parent, MString name, MContentData content, Size size)
    : MScroller(parent, std::move(name), { .vertical = true }, MControlType::Panel)
    , sizing(size)
{
    AddLayout<MLayoutOccupyBorder>(ScaleX(10));
    text = &GetContainer().AddClient<MStaticMultiLine>("static", std::move(content));
    text->layout.plastic = true;
    if (sizing == Size::Given)
        text->layout.minimalClientSize.width = 200;
}

void MViewer::SetContentData(MContentData content)
{
    text->SetContentData(std::move(content));
    GetBar(MAxis::Vertical).SetPosition(0);
    Actualise();
}

MSize MViewer::GetContentSize()
{
    const MSize minimum = { text->GetMinimalSize().width, 0 };
    if (sizing == Size::Given)
        return minimum;
    const MSize panel = GetStyle().GetDefaultControlSize(MControlType::Panel);
    const MSize target = GetStyle().Resize({ 400, 300 }).AtLeast({ panel.width / 2, panel.height / 2 });
    return FitText(text->GetContent(), text->CreateDrawer(), target).AtLeast(minimum);
}
