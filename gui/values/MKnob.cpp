#include "gui/values/MKnob.h"

#include "gui/style/MDrawerUsingStyle.h"

MKnob::MKnob(MControl* parent, MString name, MValueHandle value, const MString& label)
    : MRotator(parent, std::move(name), std::move(value))
{
    SetControlType(MControlType::Knob);
    ApplyStyleDefaultSize();
    layout.ratio.x = 100;
    // Centred in a wide knob, the texts would be nearer to the next dial than to their own.
    content.textAlignment = MTextFlags::Caption;
    SetLabel(label);
}

void MKnob::SetLabel(const MString& text)
{
    MContentData plain = MContentData::FromText(text);
    plain.colorId = MStdColor::Light;
    SetLabel(std::move(plain));
}

void MKnob::SetLabel(MContentData newLabel)
{
    label = std::move(newLabel);
    label.textAlignment = MTextFlags::Caption;
    Invalidate();
}

MContentData MKnob::GetShownLabel() const
{
    MContentData shownLabel = label;
    if (!label.font && GetFont() == MStdFont::Normal)
        shownLabel.font = MStdFont::Bold;
    return shownLabel;
}

MSize MKnob::GetContentSize()
{
    const MSize line = MRotator::GetContentSize().AtLeast(GetShownLabel().Measure(CreateDrawer()));
    return { line.width, 2 * line.height };
}

bool MKnob::IsTextArea(MPoint point) const
{
    return point.x > GetSize().height && GetClientRect().Contains(point);
}

void MKnob::Paint(MDrawer& drawer)
{
    const MRect area = GetContentRectangle();
    const int half = area.height / 2;
    GetShownLabel().Paint(drawer, { area.left, area.top, area.width, half });
    content.Paint(drawer, { area.left, area.top + half, area.width, half });
}
