/*
 * Parses sizes from markup and converts them to pixels for a drawer's style.
 */
#include "gui/text/MSTMLSize.h"

#include "gui/draw/MDrawer.h"

int MSTMLSize::GetWidth(const MDrawer& drawer, int whole) const
{
    if (IsPercent())
        return LimitExtent(std::int64_t(value) * whole / 100);
    return kind == Kind::Metric ? drawer.GetMetric(metric) : drawer.ResizeX(value);
}

int MSTMLSize::GetHeight(const MDrawer& drawer, int whole) const
{
    // Only pixels scale differently in height; percentages and metrics are computed the same way
    // for both.
    return kind == Kind::Pixels ? drawer.ResizeY(value) : GetWidth(drawer, whole);
}

int MSTMLSize::FitWidth(const MDrawer& drawer, int room) const
{
    // A fixed size is cut to the room, a percentage isn't: 150% of 200 gives 300.
    return IsPercent() ? GetWidth(drawer, room) : std::min(room, GetWidth(drawer));
}

int MSTMLSize::FitHeight(const MDrawer& drawer, int room) const
{
    return IsPercent() ? GetHeight(drawer, room) : std::min(room, GetHeight(drawer));
}

MSTMLSize ParseMSTMLSize(const MString& text)
{
    if (text.IsEmpty())
        return {};
    // Whatever doesn't start with a digit is taken as a metric's name, even "-5".
    if (text[0] < u'0' || text[0] > u'9')
        return { .kind = MSTMLSize::Kind::Metric, .metric = ParseEnumName<MLayoutSpace>(text) };
    return { .kind = text.Find(u'%') >= 0 ? MSTMLSize::Kind::Percent : MSTMLSize::Kind::Pixels,
        .value = static_cast<int>(std::clamp<std::int64_t>(text.ToInteger(), 0, INT16_MAX)) };
}
