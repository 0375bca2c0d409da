#include "editors/shapes/MVector2DEditor.h"

#include "gui/controls/WriteControlHelp.h"
#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/window/MWindows.h"
#include "io/xml/MXMLElement.h"

#include <cmath>

namespace {

// Parses "3,4" or "3;4".
MPointD ParseVector(const MString& text)
{
    for (int i = 0; i < text.Length(); ++i)
        if (text[i] == u',' || text[i] == u';')
            return { text.Mid(0, i).ToDouble(), text.Mid(i + 1).ToDouble() };
    return { text.ToDouble(), 0 };
}

} // namespace

MVector2DEditor::MVector2DEditor(MControl* parent, MString name, MPointD* variable)
    : MControl(parent, std::move(name))
    , vector(variable != nullptr ? *variable : own)
{
    layout.ratio = {};
    prepareTakeBack = [this] {
        return [this, before = vector] {
            SetVector(before);
            PostNotify();
        };
    };
}

void MVector2DEditor::SetVector(MPointD direction)
{
    const double length = std::hypot(direction.x, direction.y);
    vector = std::isnormal(length) ? MPointD{ direction.x / length, direction.y / length } : MPointD{};
    Invalidate();
}

void MVector2DEditor::SetFromPoint(MPoint point)
{
    const MPoint delta = point - GetClientRect().Center();
    SetVector({ double(delta.x), double(yAxisUp ? -delta.y : delta.y) });
    PostNotify();
}

bool MVector2DEditor::OnEvent(const MSystemEvent& event)
{
    if (event.type != MSystemEvent::LeftDown && event.type != MSystemEvent::MouseMove)
        return MControl::OnEvent(event);
    if (IsPressed(MMouseButton::Left) && !MWindows::Get().GetSystem().IsClosingClick())
        SetFromPoint(FromWindow(event.position));
    return true;
}

void MVector2DEditor::Paint(MDrawer& drawer)
{
    const MColor color = Faded(drawer.GetColor(MStdColor::Shape), 120);
    const MPoint center = GetClientRect().Center();
    const int radius = (std::min(GetClientRect().width, GetClientRect().height) - 1) / 2;
    drawer.FillCircle(center, ScaleX(3), color);
    drawer.Circle(center, radius, color);
    drawer.MoveToF({ double(center.x), double(center.y) });
    drawer.LineToF({ center.x + radius * vector.x, center.y + radius * (yAxisUp ? -vector.y : vector.y) }, color);
}

void MVector2DEditor::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    WriteControlHelp(help, "Vector editor", "Vector editor is a simple control used to specify a 2D vector.",
        { "<control>Click/drag using left mouse button</control> to set the vector direction." });
}

bool MVector2DEditor::SaveState(MXMLElement& element) const
{
    MControl::SaveState(element);
    element.SetDoubleAttribute("x", vector.x);
    element.SetDoubleAttribute("y", vector.y);
    return true;
}

void MVector2DEditor::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    SetVector({ element.GetAttribute("x").ToDouble(vector.x), element.GetAttribute("y").ToDouble(vector.y) });
}

void MVector2DEditor::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    if (const MString* text = element.FindAttribute("value"))
        SetVector(ParseVector(*text));
}
