#include "gui/controls/MZoomer.h"

#include "core/RoundHalfUp.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/window/MDescriptionReader.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr int units = (1 << 30) - 1; // the whole range, for the scroll bar

// State files are foreign data: limit the numbers, so that their sums stay finite.
double ReadPlausibleNumber(const MXMLElement& element, const char* name, double otherwise)
{
    const MString* text = element.FindAttribute(name);
    const double number = text != nullptr ? text->ToDouble() : otherwise;
    return std::abs(number) < 1e100 ? number : otherwise;
}

MZoomer::View ReadView(const MXMLElement& element, const char* startName, const MZoomer::View& otherwise)
{
    return { ReadPlausibleNumber(element, "mmin", otherwise.minimum),
        ReadPlausibleNumber(element, "mmax", otherwise.maximum),
        ReadPlausibleNumber(element, startName, otherwise.start),
        ReadPlausibleNumber(element, "pagesize", otherwise.length) };
}

} // namespace

MZoomer::MZoomer(MControl* parent, MString name, MAxis orientation, Buttons buttons)
    : MControl(parent, std::move(name))
{
    options.tabStop = false;
    SetControlType(MControlType::Empty);
    CreateControls(orientation, buttons);
    Update();
}

MZoomer::MZoomer(MControl* parent, MString name, MAxis orientation)
    : MZoomer(parent, std::move(name), orientation, Buttons{})
{
}

void MZoomer::CreateControls(MAxis orientation, Buttons buttons)
{
    bar = &AddClient<MScrollBar>("ScrollBar", orientation);
    bar->options.enableSaveState = false;
    bar->onNotify.Connect(this, &MZoomer::OnScroll);
    layout.ratio = bar->layout.ratio;

    // From the far end towards the bar.
    if (buttons.zoomDefault)
        zoomDefaultButton = &AddButton("ZoomDefault", MStdIcon::ZoomDefault, &MZoomer::OnZoomAll);
    if (buttons.zoomOut)
        zoomOutButton = &AddButton("ZoomOut", MStdIcon::ZoomOut, &MZoomer::OnZoomOut);
    if (buttons.zoomIn)
        zoomInButton = &AddButton("ZoomIn", MStdIcon::ZoomIn, &MZoomer::OnZoomIn);
}

MButton& MZoomer::AddButton(const char* name, MStdIcon icon, void (MZoomer::*handler)(const MOnClickParams&))
{
    const MSide side = bar->GetOrientation() == MAxis::Horizontal ? MSide::Right : MSide::Bottom;
    MButton& button = AddLayout<MLayoutSide>(side).Add<MButton>(name, icon);
    button.BlendIntoParent();
    button.layout.placement = MAlignment::Center;
    button.layout.sizeIsMinimal = true;
    button.onClick.Connect(this, handler);
    return button;
}

void MZoomer::SetAll(const View& wanted, MNotify notify)
{
    view = wanted;
    Update(notify);
}

void MZoomer::SetViewStart(double start, MNotify notify)
{
    if (std::exchange(view.start, start) != start)
        Update(notify);
}

void MZoomer::SetViewSize(double length, MNotify notify)
{
    if (std::exchange(view.length, length) != length)
        Update(notify);
}

void MZoomer::ZoomBy(double fraction, MNotify notify)
{
    ZoomAround(GetCenter(), GetRangeLength() * fraction, notify);
}

// The length is limited first, or a view that can't get any shorter would wander off instead.
void MZoomer::ZoomAround(double value, double length, MNotify notify)
{
    length = LimitLength(length);
    if (view.length > 0)
        view.start = value - (value - view.start) * length / view.length;
    view.length = length;
    Update(notify);
}

void MZoomer::OnScroll(const MOnNotifyParams&)
{
    view.start = view.minimum + GetRangeLength() * bar->GetPosition() / (units + 1.0);
    Update(MNotify::Yes);
}

void MZoomer::Update(MNotify notify)
{
    view.length = LimitLength(view.length);
    view.start = std::max(view.minimum, std::min(view.start, view.maximum - view.length));
    UpdateControls();
    if (linkedStart != nullptr)
        *linkedStart = view.start;
    if (linkedEnd != nullptr)
        *linkedEnd = view.start + view.length;
    if (notify == MNotify::No)
        return;
    PostNotify();
    if (linkedView)
        linkedView->Invalidate();
}

void MZoomer::UpdateControls()
{
    const double range = GetRangeLength();
    const auto toUnits = [&](double length) {
        const double share = std::abs(range) < 1e-50 ? length : length / range;
        return share > 0 ? std::min(share * units, units + 1.0) : 0;
    };
    bar->SetRange({ .maximum = units,
        .position = int(toUnits(view.start - view.minimum)),
        .pageSize = std::max(1, int(RoundHalfUp(toUnits(view.length)))) });
    bar->increase = int(toUnits(stepFraction * view.length));

    if (zoomInButton)
        zoomInButton->SetEnabled(view.length > minimalPage);
    for (const MControlRef& button : { zoomOutButton, zoomDefaultButton })
        if (button)
            button->SetEnabled(view.length < range);
}

void MZoomer::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    WriteControlHelp(help, "Zoomer", "Zoomer provides a simple way to zoom and move in an enlargeable view. ",
        { "<control>Plus (+) button</control> zooms-in.", "<control>Minus (-) button</control> zooms-out.",
            "<control>Plain magnifying glass</control> shows the whole axis." });
}

bool MZoomer::SaveState(MXMLElement& element) const
{
    MControl::SaveState(element);
    element.SetDoubleAttribute("mmin", view.minimum);
    element.SetDoubleAttribute("mmax", view.maximum);
    element.SetDoubleAttribute("pos", view.start);
    element.SetDoubleAttribute("pagesize", view.length);
    return true;
}

void MZoomer::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    SetAll(ReadView(element, "pos", view));
}

void MZoomer::LoadFromXml(const MXMLElement& element)
{
    DeleteChildren();
    CreateControls(MDescriptionReader(element).Get("vertical", true) ? MAxis::Vertical : MAxis::Horizontal, {});
    MControl::LoadFromXml(element);
    minimalPage = ReadPlausibleNumber(element, "minpagesize", minimalPage);
    SetAll(ReadView(element, "position", view));
}
