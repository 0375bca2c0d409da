#include "gui/controls/MScroller.h"

#include "gui/controls/MPanel.h"
#include "gui/controls/MScrollBar.h"
#include "gui/style/MStyle.h"
#include "gui/window/MDescriptionReader.h"
#include "gui/window/layouts/MLayoutCorner.h"

MScroller::MScroller(MControl* parent, MString name, Bars bars, MControlType type)
    : MControl(parent, std::move(name))
{
    options.tabStop = false;
    SetControlType(type);
    ApplyStyleDefaultSize();

    MLayoutCorner& frame = AddLayout<MLayoutCorner>();
    frame.layoutSpace = GetStyle().GetMetric(MLayoutSpace::Scroller);
    horizontalBar = &frame.bottom.Add<MScrollBar>("hscrollbar", MAxis::Horizontal);
    verticalBar = &frame.right.Add<MScrollBar>("vscrollbar", MAxis::Vertical);
    horizontalBar->SetVisible(bars.horizontal);
    verticalBar->SetVisible(bars.vertical);
    for (MScrollBar* bar : { horizontalBar, verticalBar })
        bar->onNotify.Connect(this, &MScroller::OnScroll);

    // A free child, because those are cut off where the layouts end: it never covers the bars.
    container = &Add<MPanel>("container");
    layout.childrenExtentCount = false;
}

void MScroller::Actualise()
{
    container->ComputeLayoutMinimalSize();
    Repaint();
}

MSize MScroller::GetContentSize()
{
    const MSize minimum = container->GetMinimalSize();
    return { horizontalBar->IsVisible() ? 0 : minimum.width, verticalBar->IsVisible() ? 0 : minimum.height };
}

void MScroller::UpdateClientRectangle()
{
    MControl::UpdateClientRectangle();
    const int width = UpdateBar(MAxis::Horizontal, container->GetMinimalSize().width);
    const int height = UpdateBar(MAxis::Vertical, GetNeededHeight(width));
    container->layout.offset = { -horizontalBar->GetPosition(), -verticalBar->GetPosition() };
    container->Place({ 0, 0, width, height });
}

int MScroller::GetNeededHeight(int width) const
{
    MControl* client = container->GetClientControl();
    if (client == nullptr || !client->layout.plastic || !container->GetLayouts().empty())
        return container->GetMinimalSize().height;
    const MPoint border = client->layout.border;
    return client->ComputePlasticExtent(MAxis::Horizontal, width - 2 * border.x) + 2 * border.y;
}

int MScroller::UpdateBar(MAxis axis, int needed)
{
    MScrollBar& bar = GetBar(axis);
    const int room = std::max(0, Along(axis, GetClientRect().Size()));
    const int extent = bar.IsVisible() ? std::max(room, needed) : room;
    bar.increase = ScaleY(16);
    bar.SetRange({ .maximum = extent - 1, .position = bar.GetPosition(), .pageSize = room });
    return extent;
}

bool MScroller::OnEvent(const MSystemEvent& event)
{
    if (event.type != MSystemEvent::MouseWheel)
        return MControl::OnEvent(event);
    verticalBar->ScrollByWheel(event.wheelDelta);
    return true;
}

void MScroller::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    const MDescriptionReader reader(element);
    horizontalBar->SetVisible(reader.Get("hscrollbar", horizontalBar->IsVisible()));
    verticalBar->SetVisible(reader.Get("vscrollbar", verticalBar->IsVisible()));
}
