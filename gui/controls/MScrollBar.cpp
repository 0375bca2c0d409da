#include "gui/controls/MScrollBar.h"

#include "core/RoundHalfUp.h"
#include "gui/style/MStyle.h"
#include "gui/window/MDescriptionReader.h"

MScrollBar::MScrollBar(MControl* parent, MString name, MAxis orientation)
    : MControl(parent, std::move(name))
{
    options.tabStop = false;
    options.useParentHelp = true;
    options.stateLook = true;
    layout.noLayoutOffset = true;
    layout.placement = MAlignment::Center;
    SetOrientation(orientation);
}

MAxis MScrollBar::GetOrientation() const
{
    return GetControlType() == MControlType::HorizontalScrollBar ? MAxis::Horizontal : MAxis::Vertical;
}

void MScrollBar::SetOrientation(MAxis orientation)
{
    const bool horizontal = orientation == MAxis::Horizontal;
    SetControlType(horizontal ? MControlType::HorizontalScrollBar : MControlType::VerticalScrollBar);
    layout.ratio = horizontal ? MPoint{ 100, 0 } : MPoint{ 0, 100 };
    ApplyStyleDefaultSize();
}

void MScrollBar::SetRange(const Range& wanted, MNotify notify)
{
    const MControlLook::Thumb before = ComputeThumb();
    range = wanted;
    const std::int64_t count = std::int64_t(range.maximum) - range.minimum + 1;
    range.pageSize = int(std::max<std::int64_t>(0, std::min<std::int64_t>(count, range.pageSize)));
    range.position
        = int(std::max<std::int64_t>(range.minimum, std::min<std::int64_t>(range.position, GetLastPosition())));
    SetEnabled(range.pageSize < count);
    if (const MControlLook::Thumb thumb = ComputeThumb(); thumb.start != before.start || thumb.end != before.end)
        Invalidate();
    if (notify == MNotify::Yes)
        PostNotify();
}

void MScrollBar::SetPosition(std::int64_t position, MNotify notify)
{
    position = std::max<std::int64_t>(range.minimum, std::min(position, GetLastPosition()));
    if (position == range.position)
        return;
    range.position = int(position);
    Invalidate();
    if (notify == MNotify::Yes)
        PostNotify();
}

void MScrollBar::ScrollByWheel(int wheelDelta)
{
    const std::int64_t amount = std::int64_t(increase) * wheelDelta / MSystemEvent::wheelNotch;
    Step(GetOrientation() == MAxis::Vertical ? -amount : amount);
}

int MScrollBar::GetArrowLength() const
{
    return GetStyle().GetScrollBarSizes(GetControlType()).arrow;
}

MControlLook::Thumb MScrollBar::ComputeThumb() const
{
    const auto [arrow, minimalThumb] = GetStyle().GetScrollBarSizes(GetControlType());
    const double track = std::max(0, GetLength() - 2 * arrow);
    const double count = double(range.maximum) - range.minimum + 1;
    const double first = double(range.position) - range.minimum;
    double start = count > 0 ? std::clamp(first / count, 0.0, 1.0) * track : 0;
    double end = count > 0 ? std::clamp((first + range.pageSize) / count, 0.0, 1.0) * track : track;

    if (const double missing = minimalThumb - (end - start + 1); missing > 0) {
        start -= missing / 2;
        end += missing / 2;
        const double inwards = std::min(std::max(0.0, -start), track - end);
        start = std::max(0.0, start + inwards);
        end += inwards;
    }
    return { int(RoundHalfUp(start)) + arrow, int(RoundHalfUp(end)) + arrow, grab.has_value() };
}

MControlLook MScrollBar::GetLook() const
{
    MControlLook look = MControl::GetLook();
    look.thumb = ComputeThumb();
    return look;
}

MStdCursor MScrollBar::GetCursor(MPoint point) const
{
    return GetStyle().GetScrollBarCursor(GetLook(), point);
}

bool MScrollBar::OnEvent(const MSystemEvent& event)
{
    switch (event.type) {
    case MSystemEvent::LeftDown:
        PressAt(Along(GetOrientation(), FromWindow(event.position)));
        return true;
    case MSystemEvent::MouseMove:
        if (!grab || !IsPressed(MMouseButton::Left))
            break;
        DragTo(Along(GetOrientation(), FromWindow(event.position)));
        return true;
    case MSystemEvent::LeftUp:
        grab.reset();
        return true;
    case MSystemEvent::MouseLeave:
        grab.reset();
        break;
    case MSystemEvent::MouseWheel:
        ScrollByWheel(event.wheelDelta);
        return true;
    case MSystemEvent::KeyDown:
    case MSystemEvent::KeyUp:
        if (OnKey(event))
            return true;
        break;
    default:
        break;
    }
    return MControl::OnEvent(event);
}

void MScrollBar::PressAt(int pointer)
{
    grab.reset();
    const int place = std::max(0, std::min(pointer, GetLength() - 1));
    const MControlLook::Thumb thumb = ComputeThumb();
    if (place < GetArrowLength())
        LineBack();
    else if (place > GetLength() - GetArrowLength())
        LineForward();
    else if (place < thumb.start)
        PageBack();
    else if (place > thumb.end)
        PageForward();
    else
        grab = Grab{ pointer, range.position, thumb };
}

// The track on either side of the thumb stands for all the values on that side. So a thumb that is drawn longer than
// its page neither jumps when it is taken nor stops short of the end.
void MScrollBar::DragTo(int pointer)
{
    const int delta = pointer - grab->pointer;
    const int room
        = delta < 0 ? grab->thumb.start - GetArrowLength() : GetLength() - GetArrowLength() - grab->thumb.end;
    const std::int64_t values
        = delta < 0 ? std::int64_t(grab->position) - range.minimum : GetLastPosition() - grab->position;
    SetPosition(grab->position + values * delta / std::max(room, 1), MNotify::Yes);
}

bool MScrollBar::OnKey(const MSystemEvent& event)
{
    static constexpr std::pair<MKey, void (MScrollBar::*)()> steps[] = {
        { MKey::PageUp, &MScrollBar::PageBack },
        { MKey::PageDown, &MScrollBar::PageForward },
        { MKey::Home, &MScrollBar::GoToMinimum },
        { MKey::End, &MScrollBar::GoToMaximum },
        { MKey::Left, &MScrollBar::LineForward },
        { MKey::Down, &MScrollBar::LineForward },
        { MKey::Up, &MScrollBar::LineBack },
        { MKey::Right, &MScrollBar::LineBack },
    };
    for (const auto& [key, step] : steps) {
        if (key != event.key)
            continue;
        if (event.type == MSystemEvent::KeyDown)
            (this->*step)();
        return true;
    }
    return false;
}

bool MScrollBar::SaveState(MXMLElement& element) const
{
    MControl::SaveState(element);
    element.SetInt64Attribute("mmin", range.minimum);
    element.SetInt64Attribute("mmax", range.maximum);
    element.SetInt64Attribute("pos", range.position);
    element.SetInt64Attribute("pagesize", range.pageSize);
    return true;
}

void MScrollBar::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    const MDescriptionReader reader(element);
    SetRange({ reader.Get("mmin", range.minimum), reader.Get("mmax", range.maximum), reader.Get("pos", range.position),
        reader.Get("pagesize", range.pageSize) });
}

void MScrollBar::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    const MDescriptionReader reader(element);
    SetOrientation(reader.Get("vertical", true) ? MAxis::Vertical : MAxis::Horizontal);
    reader.Read("mmin", range.minimum);
    reader.Read("mmax", range.maximum);
    reader.Read("pagesize", range.pageSize);
    reader.Read("increase", increase);
    reader.Read("position", range.position);
}
