#include "gui/style/images/MTrackerImages.h"

#include "gui/draw/MClipScope.h"
#include "gui/style/definition/Attributes.h"

void MTrackerImages::Read(const MXMLElement& element, const MStyleSource& source)
{
    body = MImageStates(element, "image", source);
    bar = MImageStates(element, "selector", source);
    if (const MXMLElement* set = element.FindSubItem("edge"))
        edge = MImageStates(*set, source);
    edgeWidth = source.GetScale().GetFrameZoom();
    barOverBody = ReadFlag(element, "selectoroverlay");
    margin = source.ReadMeasure(element, "bordersize");
    if (!ReadFlag(element, "enablevaluebutton"))
        return;
    std::vector<MStyleImage>& images = valueButton.emplace(element, "valuebutton", source).GetNormal().images;
    if (!images.empty()) {
        int& width = images.front().layout.minimalSize.width;
        width = source.GetScale().ResizeX(width);
    }
}

MRect MTrackerImages::GetValueRectangle(const MControlLook& control) const
{
    if (!valueButton || !control.valueButton)
        return {};
    const int width = valueButton->GetNormal().GetNaturalSize().width;
    if (control.size.width < 1.3 * width)
        return {};
    return { control.size.width - width, 0, width, control.size.height };
}

MRect MTrackerImages::GetTrack(const MControlLook& control) const
{
    const MRect strip = GetValueRectangle(control);
    return { 0, 0, strip.IsEmpty() ? control.size.width : strip.left - 1, control.size.height };
}

double MTrackerImages::PositionToValue(const MControlLook& control, int x) const
{
    const int length = GetTrack(control).width - 2 * margin;
    return length > 0 ? (double(x) - margin) / length : 0;
}

void MTrackerImages::Paint(const MControlLook& control, MDrawer& drawer) const
{
    const MRect track = GetTrack(control);
    if (track.width != control.size.width)
        valueButton->Paint(drawer, { track.width, 0, control.size.width - track.width, track.height }, control.state);

    const auto paintColumns = [&](const MImageStates& images, int first, int last) {
        const MClipScope columns(drawer, MRect::FromEdges(first, 0, last, track.Bottom()));
        images.Paint(drawer, track, control.state);
    };
    const auto toColumn
        = [&](double value) { return int((track.Right() - 2 * margin) * MControlLook::Range::Limit(value)) + margin; };
    const int start = toColumn(control.range.start);
    const int end = toColumn(control.range.end);
    if (barOverBody) {
        body.Paint(drawer, track, control.state);
    } else {
        paintColumns(body, 0, start - 1);
        paintColumns(body, end + 1, track.Right());
    }
    paintColumns(bar, start, end);
    // At the ends of the track, the bar's own frame is that line.
    if (start > margin)
        paintColumns(edge, start, std::min(end, start + edgeWidth - 1));
    if (end < track.Right() - margin)
        paintColumns(edge, std::max(start, end - edgeWidth + 1), end);
}
