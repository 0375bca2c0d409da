#include "gui/graphs/MGraphEditor.h"

#include "gui/controls/MZoomer.h"
#include "gui/window/MWindows.h"

#include <algorithm>
#include <cmath>

namespace {

bool EndsEveryDrag(const MSystemEvent& event)
{
    return event.type == MSystemEvent::MouseLeave || event.type == MSystemEvent::Hidden;
}

} // namespace

bool MGraphEditor::OnEvent(const MSystemEvent& event)
{
    if (showCrosshairReadout && (event.type == MSystemEvent::MouseMove || event.type == MSystemEvent::MouseLeave))
        InvalidateGraphs();
    const MControlRef self = this;
    if (HandleZoomGesture(event) || OfferToGraphs(event) || !self || HandleKey(event))
        return true;
    if (event.type != MSystemEvent::MouseWheel)
        return MControl::OnEvent(event);
    ZoomAt(FromWindow(event.position), event.GetWheelSteps() >= 0);
    return true;
}

bool MGraphEditor::HandleZoomGesture(const MSystemEvent& event)
{
    const MPoint point = FromWindow(event.position);
    const MPointD fractions = GetTransform().ToValue(point);
    if (drag != Drag::None) {
        const auto release = drag == Drag::RightClick ? MSystemEvent::RightUp : MSystemEvent::LeftUp;
        if (event.type == MSystemEvent::MouseMove && drag == Drag::Panning) {
            const MPointD delta = dragStart - fractions;
            SetView({ { view.x.min + delta.x, view.x.max + delta.x }, { view.y.min + delta.y, view.y.max + delta.y } });
            dragStart = GetTransform().ToValue(point);
        } else if (event.type == MSystemEvent::MouseMove) {
            dragEnd = { view.x.Clamp(fractions.x), view.y.Clamp(fractions.y) };
            InvalidateGraphs();
        } else if (event.type == release || EndsEveryDrag(event)) {
            if (std::exchange(drag, Drag::None) == Drag::ZoomRectangle && event.type == MSystemEvent::LeftUp)
                ZoomToRectangle();
            InvalidateGraphs();
        }
        return event.type == MSystemEvent::MouseMove || event.type == release;
    }

    if (!event.input.alt || !zoomerX->IsVisible() || !zoomerY->IsVisible() || !graphArea.Contains(point))
        return false;
    switch (event.type) {
    case MSystemEvent::LeftDown:
        drag = event.input.control ? Drag::Panning : Drag::ZoomRectangle;
        dragStart = dragEnd = fractions;
        return true;
    case MSystemEvent::RightDown:
        drag = Drag::RightClick; // or its release would open a graph's menu
        return true;
    // Double clicks are used up here: to a graph they would mean "add a point".
    case MSystemEvent::LeftDoubleClick:
        ZoomOutAt(point);
        return true;
    case MSystemEvent::RightDoubleClick:
        drag = Drag::RightClick;
        ZoomInAt(point);
        return true;
    default:
        return false;
    }
}

void MGraphEditor::ZoomToRectangle()
{
    if (dragStart.x != dragEnd.x && dragStart.y != dragEnd.y)
        SetView({ { std::min(dragStart.x, dragEnd.x), std::max(dragStart.x, dragEnd.x) },
            { std::min(dragStart.y, dragEnd.y), std::max(dragStart.y, dragEnd.y) } });
}

// A graph may run a modal loop, in which graphs and the editor itself may go.
bool MGraphEditor::OfferToGraphs(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::KeyUp)
        return event.key == usedKey && std::exchange(usedKey, MKey::None) != MKey::None;
    const MControlRef self = this;
    for (MGraph* graph : ListFromTop()) {
        if (!self)
            return false;
        if (!std::ranges::count(graphs, graph))
            continue;
        if (EndsEveryDrag(event)) {
            graph->ProcessEvent(*this, event);
        } else if (graph->enabled && graph->visible && !graphArea.IsEmpty() && graph->ProcessEvent(*this, event)) {
            if (self && event.type == MSystemEvent::KeyDown)
                usedKey = event.key;
            return true;
        }
    }
    return false;
}

bool MGraphEditor::HandleKey(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::Character && event.character >= u'0' && event.character <= u'9' && CanZoom()) {
        const int steps = event.character == u'0' ? 9 : event.character - u'1';
        for (MZoomer* zoomer : { zoomerX, zoomerY })
            if (zoomer->IsVisible())
                zoomer->ZoomBy(std::pow(0.75, steps), MNotify::Yes);
        return true;
    }
    // The key of such a character is used too, or the host would act on it as well.
    const auto isDigitFrom = [&](unsigned zero) { return event.key >= MKey(zero) && event.key <= MKey(zero + 9); };
    constexpr unsigned numberPadZero = 0x60;
    if (event.IsKeyDownOrUp() && (isDigitFrom('0') || isDigitFrom(numberPadZero)))
        return CanZoom() && !event.input.control && !event.input.alt;
    if (event.IsDeleteKey())
        return true;
    const bool isSideways = event.key == MKey::Left || event.key == MKey::Right;
    if (!event.IsKeyDownOrUp() || (!isSideways && event.key != MKey::Up && event.key != MKey::Down))
        return false;
    if (event.type == MSystemEvent::KeyDown) {
        MZoomer& zoomer = isSideways ? *zoomerX : *zoomerY;
        const double step = zoomer.stepFraction * zoomer.GetView().length;
        const bool isBack = event.key == MKey::Left || event.key == MKey::Up;
        zoomer.SetViewStart(zoomer.GetView().start + (isBack ? -step : step), MNotify::Yes);
    }
    return true;
}

MStdCursor MGraphEditor::GetCursor(MPoint point) const
{
    if (drag != Drag::None)
        return drag == Drag::Panning ? MStdCursor::Move : MStdCursor::Cross;
    for (const MGraph* graph : ListFromTop())
        if (graph->enabled && graph->visible)
            if (const std::optional<MStdCursor> wanted = graph->GetCursor(*this, point))
                return *wanted;
    if (const MInputState input = MWindows::Get().GetInputState(); input.alt && CanZoom())
        return input.control ? MStdCursor::Move : MStdCursor::Cross;
    return MControl::GetCursor(point);
}
