#include "editors/shapes/envelope/MEnvelopeGraph.h"

#include "editors/shapes/envelope/MEnvelopeGraphMenu.h"
#include "editors/shapes/envelope/MEnvelopeStroke.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/window/MWindows.h"

#include <cmath>

namespace {

constexpr double fineDragPerPixel = 0.0001; // of the range
constexpr double curvaturePerPixel = 0.005;
constexpr double smoothingPerNotch = 0.05;

// Where the value lies from the start (0) to the end (1); `otherwise` when the two are equal.
double GetShare(double value, double start, double end, double otherwise)
{
    return start == end ? otherwise : MGraphRange{}.Clamp((value - start) / (end - start));
}

bool IsDrawing(const MEnvelope& envelope, MInputState held)
{
    return held.middle || (held.left && (held.control || envelope.drawingMode != 0));
}

} // namespace

bool MEnvelopeGraph::ProcessEvent(MGraphEditor& host, const MSystemEvent& event)
{
    Actualise();
    const MPoint pixel = host.FromWindow(event.position);
    switch (event.type) {
    case MSystemEvent::LeftDown:
    case MSystemEvent::RightDown:
    case MSystemEvent::MiddleDown:
        return drag || OnPress(host, event, pixel);
    case MSystemEvent::LeftDoubleClick:
        // In freehand drawing, a double click is just another press.
        if (!host.GetClientRect().Contains(pixel) || event.input.control || GetEnvelope().drawingMode)
            return false;
        OnDoubleClick(pixel);
        return true;
    case MSystemEvent::MouseMove:
        if (isPressOnGraph && pixel != lastPixel)
            OnMove(host, event, pixel);
        return isPressOnGraph;
    case MSystemEvent::LeftUp:
        EndDrag(true);
        return std::exchange(isPressOnGraph, false);
    case MSystemEvent::RightUp:
    case MSystemEvent::MiddleUp:
        if (drag || !std::exchange(isPressOnGraph, false))
            return false;
        if (event.type == MSystemEvent::RightUp && !event.input.control && !event.input.shift && !hasErased)
            menuRequest.Post({}); // it opens when the mouse has let go of the host
        return true;
    case MSystemEvent::MouseLeave:
    case MSystemEvent::Hidden:
        EndDrag(false);
        isPressOnGraph = false;
        return false;
    case MSystemEvent::MouseWheel:
        return OnWheel(pixel, event.GetWheelSteps());
    default:
        return event.type == MSystemEvent::KeyDown && OnKey(event);
    }
}

bool MEnvelopeGraph::OnPress(const MGraphEditor& host, const MSystemEvent& event, MPoint pixel)
{
    if (!host.GetClientRect().Contains(pixel))
        return false;
    isPressOnGraph = true;
    hasErased = false;
    lastPixel = pixel;
    if (event.type != MSystemEvent::LeftDown || event.input.control || GetEnvelope().drawingMode) {
        OnMove(host, event, pixel);
        return true;
    }
    const MPointD value = GetTransform().ToValue(pixel);
    drag = Drag{ GetView().FindDraggable(pixel), value, value };
    if (drag->part == Part::None && !event.input.shift)
        Change(&MEnvelope::DeselectAll);
    Invalidate();
    return true;
}

void MEnvelopeGraph::OnMove(const MGraphEditor& host, const MSystemEvent& event, MPoint pixel)
{
    if (drag)
        ContinueDrag(pixel, event.input);
    else if (!MWindows::Get().GetSystem().IsClosingClick())
        ContinueStroke(pixel,
            { .left = host.IsPressed(MMouseButton::Left),
                .right = host.IsPressed(MMouseButton::Right),
                .middle = host.IsPressed(MMouseButton::Middle),
                .control = event.input.control });
    lastPixel = pixel;
}

void MEnvelopeGraph::ContinueStroke(MPoint pixel, MInputState held)
{
    const MEnvelopeStroke stroke
        = { GetTransform(), [this](MPoint at) { return ToSnappedValue(at); }, lastPixel.x, pixel };
    if (IsDrawing(GetEnvelope(), held)) {
        Change([&](MEnvelope& envelope) { stroke.DrawAt(envelope, edited->maximalPointCount); });
    } else if (held.right && held.control) {
        hasErased = true;
        Change([&](MEnvelope& envelope) { stroke.ErasePointsInColumns(envelope); });
    }
}

void MEnvelopeGraph::ContinueDrag(MPoint pixel, MInputState held)
{
    Invalidate(); // the readout goes with the mouse
    switch (drag->part) {
    case Part::None:
        drag->opposite = GetTransform().ToValue(pixel);
        return;
    case Part::Point:
        return DragPoints(pixel, held.shift);
    case Part::Curvature:
        return DragCurvature(pixel);
    case Part::LeftSmoothing:
    case Part::RightSmoothing:
        return DragSmoothing(pixel);
    case Part::Segment:
        return DragSegment(pixel, held.control);
    }
}

void MEnvelopeGraph::EndDrag(bool isReleased)
{
    const std::optional<Drag> ended = std::exchange(drag, std::nullopt);
    if (!ended)
        return;
    Invalidate();
    if (ended->part == Part::None && isReleased)
        Change([&](MEnvelope& envelope) {
            for (MEnvelope::Point& point : envelope.points)
                if (IsInRectangle(point, ended->corner, ended->opposite))
                    point.Set(MEnvelope::Point::Selected, true);
        });
}

MPointD MEnvelopeGraph::GetFineDelta(MPoint pixel) const
{
    return { (pixel.x - lastPixel.x) * fineDragPerPixel * ranges.x.Length(),
        (lastPixel.y - pixel.y) * fineDragPerPixel * ranges.y.Length() };
}

void MEnvelopeGraph::DragPoints(MPoint pixel, bool isFine)
{
    const MEnvelope::Point point = GetEnvelope().points[drag->index];
    const MPointD from = { point.x, point.y };
    const MPointD to = isFine ? from + GetFineDelta(pixel) : ToSnappedValue(pixel);
    const MPointD delta = { point.Has(MEnvelope::Point::XFixed) ? 0 : to.x - from.x,
        point.Has(MEnvelope::Point::YFixed) ? 0 : ranges.y.Clamp(to.y) - from.y };
    Change([&](MEnvelope& envelope) { MovePoints(envelope, GetPointsMeantBy(drag->index), delta); });
}

void MEnvelopeGraph::DragCurvature(MPoint pixel)
{
    Change([&](MEnvelope& envelope) {
        MEnvelope::Point& from = envelope.points[drag->index];
        const MEnvelope::Point& to = envelope.points[drag->index + 1];
        const auto& type = MEnvelopeComputer::GetSegmentType(from.type);
        if (type.hasHandleOnCurve) {
            const double delta = (lastPixel.y - pixel.y) * curvaturePerPixel / GetView().scale;
            from.c = std::clamp(from.c + (to.y > from.y ? -delta : delta), -1.0, 1.0);
            return;
        }
        const MPointD value = GetTransform().ToValue(pixel);
        if (type.usesX)
            from.cx = 2 * GetShare(value.x, from.x, to.x, (1 + from.cx) / 2) - 1;
        if (type.usesY)
            from.c = 2 * GetShare(value.y, from.y, to.y, (1 + from.c) / 2) - 1;
    });
}

void MEnvelopeGraph::DragSmoothing(MPoint pixel)
{
    Change([&](MEnvelope& envelope) {
        MEnvelope::Point& point = envelope.points[drag->index];
        const auto [left, right] = envelope.GetSmoothingBounds(drag->index);
        const bool isLeft = drag->part == Part::LeftSmoothing;
        double& amount = isLeft ? point.smoothX1 : point.smoothX2;
        amount = GetShare(GetTransform().ToValueX(pixel.x) - point.x, 0, isLeft ? -left : right, amount);
        if (point.Has(MEnvelope::Point::OneSmoothing))
            point.smoothX1 = point.smoothX2 = amount;
    });
}

void MEnvelopeGraph::DragSegment(MPoint pixel, bool isFine)
{
    const int index = drag->index;
    const MPointD target = ToSnappedValue(pixel);
    // Measure within the segment: beside it the curve doesn't follow the drag, so the distance to the mouse would never
    // shrink.
    const double x = MGraphRange{ GetEnvelope().points[index].x, GetEnvelope().points[index + 1].x }.Clamp(target.x);
    const double delta = isFine ? GetFineDelta(pixel).y : target.y - computer.ComputeAt(x);
    Change([&](MEnvelope& envelope) { MovePoints(envelope, { index, index + 1 }, { 0, delta }); });
}

void MEnvelopeGraph::OnDoubleClick(MPoint pixel)
{
    const MEnvelopeView view = GetView();
    const auto isFree = [&](std::optional<int> index) {
        return index && !view.envelope.points[*index].Has(MEnvelope::Point::Locked);
    };
    const std::optional<int> point = view.HitTestPoint(pixel);
    if (point && CanDelete(view.envelope.points[*point]) && edited->HasPointToSpare()) {
        Change([&](MEnvelope& envelope) { DeletePoints(envelope, { *point }); });
    } else if (const auto bent = view.HitTestCurvatureHandle(pixel); isFree(bent)) {
        Change([&](MEnvelope& envelope) { ChangePoints(envelope, { *bent }, ClearCurvature); });
    } else if (const auto smoothed = view.HitTestSmoothingHandle(pixel); isFree(smoothed)) {
        Change([&](MEnvelope& envelope) { ChangePoints(envelope, { *smoothed }, ClearSmoothing); });
    } else if (!point) {
        AddPointAt(pixel);
    }
}

// Adds a point, which follows the mouse until the button is released.
void MEnvelopeGraph::AddPointAt(MPoint pixel)
{
    std::optional<int> added;
    const std::size_t count = GetEnvelope().points.size();
    Change([&](MEnvelope& envelope) {
        envelope.DeselectAll();
        if (edited->HasRoomForPoint())
            added = InsertPoint(envelope, ToSnappedValue(pixel));
    });
    if (!added || GetEnvelope().points.size() != count + 1)
        return;
    drag = Drag{ { Part::Point, *added } };
    isPressOnGraph = true;
    lastPixel = pixel;
}

bool MEnvelopeGraph::OnWheel(MPoint pixel, int notches)
{
    const std::optional<int> index = GetView().HitTestSmoothingHandle(pixel);
    if (!index || GetEnvelope().drawingMode)
        return false;
    Change([&](MEnvelope& envelope) {
        ChangePoints(envelope, GetPointsMeantBy(*index),
            [&](MEnvelope::Point& point) { AddSmoothing(point, notches * smoothingPerNotch); });
    });
    return true;
}

bool MEnvelopeGraph::OnKey(const MSystemEvent& event)
{
    if (event.key == MKey::Delete && GetEnvelope().CountSelected() > 0)
        Change(DeleteSelected);
    else if (event.key == MKey('A') && event.input.control)
        Change(&MEnvelope::SelectAll);
    else
        return false;
    return true;
}

void MEnvelopeGraph::ShowMenu(const MOnNotifyParams&)
{
    MGraphEditor* host = GetHost();
    if (host == nullptr)
        return;
    Actualise();
    const MEnvelopeView view = GetView();
    MPointIndices targets = GetSelectedOrAllPoints(view.envelope);
    std::optional<MPointD> insertion = ToSnappedValue(lastPixel);
    if (view.envelope.drawingMode) {
        // Points and handles can't be seen, and so aren't meant.
    } else if (const auto point = view.HitTestPoint(lastPixel)) {
        targets = GetPointsMeantBy(*point);
        insertion.reset();
    } else if (const auto bent = view.HitTestCurvatureHandle(lastPixel)) {
        targets = { *bent };
    } else if (const auto smoothed = view.HitTestSmoothingHandle(lastPixel)) {
        targets = { *smoothed };
    } else if (const auto segment = view.HitTestSegment(lastPixel)) {
        targets = { *segment, *segment + 1 };
    }
    MEnvelopeGraphMenu(*host, edited, std::move(targets), insertion).ExecuteMenu(*host);
}

std::optional<MStdCursor> MEnvelopeGraph::GetCursor(const MGraphEditor&, MPoint pixel) const
{
    const MInputState input = MWindows::Get().GetInputState();
    if (!drag && input.alt)
        return {};
    if (!drag && (GetEnvelope().drawingMode || input.control))
        return MStdCursor::Pen;
    switch (drag ? drag->part : GetView().FindDraggable(pixel).part) {
    case Part::Point:
        return MStdCursor::Move;
    case Part::Curvature:
        return MStdCursor::Link;
    case Part::LeftSmoothing:
    case Part::RightSmoothing:
        return MStdCursor::ArrowLeftRight;
    case Part::Segment:
        return MStdCursor::ArrowUpDown;
    case Part::None:
        break;
    }
    return MStdCursor::Arrow;
}
