#include "gui/window/memory/MMemoryWindow.h"

#include "core/MGuard.h"
#include "gui/window/memory/MMemoryWindowSystem.h"

MMemoryWindow::MMemoryWindow(MMemoryWindowSystem& system, MControlRef control, MString title, const MRect& rectangle)
    : system(system)
    , control(control)
    , title(std::move(title))
    , rectangle(rectangle)
{
    system.windows.push_back(this);
}

MMemoryWindow::~MMemoryWindow()
{
    system.Forget(*this);
}

void MMemoryWindow::SetSystemParent(void* hostWindow)
{
    host = static_cast<MMemoryWindow*>(hostWindow);
    if (host != nullptr)
        SetPosition({});
}

MRect MMemoryWindow::GetRectangle() const
{
    return host != nullptr ? rectangle.Moved(host->GetRectangle().Position()) : rectangle;
}

MRect MMemoryWindow::GetSeenRectangle() const
{
    return host != nullptr ? GetRectangle().Intersected(host->GetRectangle()) : rectangle;
}

bool MMemoryWindow::Covers(MPoint onScreen) const
{
    if (!GetSeenRectangle().Contains(onScreen))
        return false;
    const MPoint point = onScreen - GetRectangle().Position();
    return region.IsEmpty()
        || (region.GetRect().Contains(point) && region.GetCoverage(point.x, point.y) >= minimalRegionCoverage);
}

void MMemoryWindow::SetRectangle(const MRect& newRectangle)
{
    if (std::exchange(rectangle, newRectangle).Size() == newRectangle.Size())
        return;
    invalid = MRect::OfSize(rectangle.Size());
    system.OnSize(control, rectangle.Size());
}

void MMemoryWindow::Show()
{
    visible = true;
    minimized = false;
    invalid = MRect::OfSize(rectangle.Size());
    if (host == nullptr)
        system.SetFocus(this);
}

void MMemoryWindow::Hide()
{
    visible = false;
    system.Withdraw(*this);
}

void MMemoryWindow::Minimize()
{
    minimized = true;
    system.Withdraw(*this);
}

void MMemoryWindow::Activate()
{
    system.capturing = nullptr;
    system.SetFocus(this);
}

void MMemoryWindow::InvalidateRectangle(const MRect& area)
{
    invalid = invalid.United(area.Intersected(MRect::OfSize(rectangle.Size())));
}

void MMemoryWindow::UpdateWindow()
{
    if (!NeedsPainting())
        return;
    const MRect area = std::exchange(invalid, {});
    const MBitmap* picture = system.OnPaint(control);
    if (picture == nullptr)
        return;
    MGuard("MMemoryWindow::UpdateWindow", [&] {
        pixels.Create(rectangle.Size(), MBitmap::Kind::Surface);
        pixels.CopyRectFrom(area, *picture, area.Position());
    });
}

void MMemoryWindow::SetCapture(bool captured)
{
    if (captured)
        system.capturing = this;
    else if (system.capturing == this)
        system.capturing = nullptr;
}

void MMemoryWindow::SetCursor(MStdCursor id, const MCursor&)
{
    system.cursor = id;
}

void MMemoryWindow::SetTimer(MControlRef target, int milliseconds)
{
    system.SetTimer(this, target, milliseconds);
}
