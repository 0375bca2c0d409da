#include "gui/values/MProgressBar.h"

#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/text/MContentData.h"
#include "io/xml/MXMLElement.h"

MProgressBar::MProgressBar(MControl* parent, MString name)
    : MControl(parent, std::move(name))
{
    options.tabStop = false;
    SetControlType(MControlType::ProgressBar);
    ApplyStyleDefaultSize();
}

void MProgressBar::SetRange(double newMinimum, double newMaximum)
{
    minimum = newMinimum;
    maximum = newMaximum;
    Invalidate();
}

void MProgressBar::SetProgressPosition(double newPosition)
{
    if (newPosition == current)
        return;
    const int oldPercentage = GetPercentage();
    const int oldEnd = GetBarEnd();
    current = newPosition;
    if (GetPercentage() != oldPercentage) {
        Invalidate();
        return;
    }
    // A style's bar keeps clear of the frame, and so ends a little beside this place.
    const int slack = ScaleX(4);
    const int end = GetBarEnd();
    InvalidateRect(
        MRect::FromEdges(std::min(oldEnd, end), 0, std::max(oldEnd, end), GetSize().height - 1).Shrunk(-slack, 0));
}

int MProgressBar::GetPercentage() const
{
    const double percentage = RoundHalfUp(100 * GetFraction());
    return std::isnan(percentage) ? 0 : static_cast<int>(std::clamp(percentage, -1e9, 1e9));
}

int MProgressBar::GetBarEnd() const
{
    return static_cast<int>((GetSize().width - 1) * MControlLook::Range::Limit(GetFraction()));
}

MString MProgressBar::GetText() const
{
    return Format(u"{0}%", GetPercentage());
}

MControlLook MProgressBar::GetLook() const
{
    MControlLook look = MControl::GetLook();
    look.range.end = MControlLook::Range::Limit(GetFraction());
    return look;
}

void MProgressBar::Paint(MDrawer& drawer)
{
    MContentData::FromText(GetText(), MTextFlags::Caption | MTextFlags::Center).Paint(drawer, GetClientRect());
}

void MProgressBar::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    WriteControlHelp(help, "Progress-bar",
        "Progressbar shows state during a time consuming operation. The operation shall finish when the percentage "
        "reaches 100%.");
}

void MProgressBar::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    for (const auto& [attribute, number] : { std::pair("mmin", &minimum), { "mmax", &maximum }, { "value", &current } })
        if (const MString* text = element.FindAttribute(attribute))
            *number = text->ToDouble();
    Invalidate();
}
