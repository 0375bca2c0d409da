#include "gui/window/MTopLevel.h"

#include "core/MGuard.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/style/MStyle.h"
#include "gui/window/MWindows.h"

MRect MTopLevel::GetRectangle() const
{
    return systemWindow != nullptr ? systemWindow->GetRectangle() : window.GetRectangleInParent();
}

void MTopLevel::SetRectangle(const MRect& rectangle)
{
    window.position = rectangle.Position();
    if (!window.collapsed)
        window.size = rectangle.Size().AtLeast(window.minimalSize);
    // Place and size in one step, or the far edge would jitter while the near one is dragged.
    if (systemWindow != nullptr)
        systemWindow->SetRectangle(window.GetRectangleInParent());
    window.Repaint();
}

void MTopLevel::SetSizeClamped(MSize size)
{
    if (size == window.GetSize() || window.collapsed)
        return;
    window.size = size.AtLeast(window.minimalSize);
    window.Repaint();
}

void MTopLevel::UpdateSystemSize()
{
    if (systemWindow != nullptr && !systemWindow->IsMinimized() && GetRectangle().Size() != window.GetSize())
        systemWindow->SetSize(window.GetSize());
}

void MTopLevel::UpdateRegion()
{
    MAlphaMask shape;
    if (options.fixedImage == nullptr)
        GetStyle().GetWindowRegion(window.GetLook(), shape);
    if (systemWindow == nullptr || (shape.IsEmpty() && !hasRegion))
        return;
    systemWindow->SetRegion(shape);
    hasRegion = !shape.IsEmpty();
}

void MTopLevel::UpdateParentWindow()
{
    const MSystemWindow* parent
        = options.childWindowStyle && owner != nullptr ? owner->GetTopLevel().GetSystemWindow() : nullptr;
    void* const handle = parent != nullptr ? parent->GetSystemHandle() : nullptr;
    if (systemWindow == nullptr || std::exchange(parentWindow, handle) == handle)
        return;
    // This also runs in the owner's destructor, where nothing may raise.
    MGuard("MTopLevel::UpdateParentWindow", [&, position = window.position] {
        SetSystemParent(handle);
        SetPosition(position);
    });
}

void MTopLevel::SetPosition(MPoint position)
{
    window.position = position;
    if (systemWindow != nullptr)
        systemWindow->SetPosition(position);
}

void MTopLevel::SetPositionInsideWorkArea(MPoint position)
{
    const MRect area = MWindows::Get().GetSystem().GetWorkArea(position);
    SetPosition(MRect::At(position, window.GetSize()).MovedInto(area).Position());
}

MRect MTopLevel::GetWorkAreaOfOwner() const
{
    return owner != nullptr ? owner->GetTopLevel().GetWorkArea() : MWindows::Get().GetSystem().GetWorkArea();
}

void MTopLevel::CenterOnWorkArea()
{
    const MRect area = GetWorkAreaOfOwner();
    const MSize size = window.GetSize();
    const MPoint corner = area.Center() - MPoint{ size.width / 2, size.height / 2 };
    SetPosition(MRect::At(corner, size).MovedInto(area).Position()); // the caption of a large one stays in reach
}

MRect MTopLevel::GetWorkArea() const
{
    return MWindows::Get().GetSystem().GetWorkArea(GetRectangle().Center());
}

MPoint MTopLevel::GetCursorPosition() const
{
    return MWindows::Get().GetCursorScreenPosition() - GetRectangle().Position();
}

void MTopLevel::SetSystemParent(void* hostWindow)
{
    embedded = hostWindow != nullptr;
    active = false;
    if (embedded)
        options.moveToScreenCenter = false;
    if (systemWindow != nullptr)
        systemWindow->SetSystemParent(hostWindow);
}

MSize MTopLevel::LimitSize(MSize wanted) const
{
    const MSize minimum = window.minimalSize.AtLeast({ 1, 1 });
    const MSize limited = wanted.AtMost(options.maximalSize).AtLeast(minimum);
    return { options.resizableX ? limited.width : window.size.width,
        options.resizableY ? limited.height : window.size.height };
}

void MTopLevel::Maximize()
{
    if (maximized || embedded || !IsResizable())
        return;
    drag.Cancel();
    maximized = true;
    restoreRectangle = MRect::At(GetRectangle().Position(), window.size);
    SetRectangle(GetWorkArea());
}

void MTopLevel::Restore()
{
    drag.Cancel();
    if (systemWindow != nullptr && systemWindow->IsMinimized())
        systemWindow->Show();
    else if (std::exchange(maximized, false))
        SetRectangle(restoreRectangle);
}

bool MTopLevel::CanMinimize() const
{
    return !embedded && (!IsDialog() || owner == nullptr || owner->GetTopLevel().CanMinimize());
}

void MTopLevel::Minimize()
{
    if (systemWindow == nullptr || !CanMinimize())
        return;
    const MControlRef next = IsDialog() ? owner : nullptr;
    drag.Cancel();
    systemWindow->Minimize();
    if (next)
        next->GetTopLevel().Minimize();
}
