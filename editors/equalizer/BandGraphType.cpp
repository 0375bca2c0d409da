#include "editors/equalizer/BandGraphType.h"

#include "core/MGuard.h"
#include "editors/equalizer/EqShapeGraph.h"
#include "engine/BandSettings.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/window/MWindows.h"

#include <cmath>

namespace {

// Steps, as fractions of a setting's range.
constexpr double fineStep = 0.0005; // with Ctrl, for a pixel or a notch
constexpr double handleStep = 0.005;
constexpr double wheelStep = 0.025;

// Whether a band has settings that would be missed. Where it lies doesn't count: unused bands lie everywhere.
bool IsSetUp(BandPoint band)
{
    BandPoint unused;
    unused.frequency = band.frequency;
    unused.isEnabled = band.isEnabled;
    for (BandPoint* each : { &band, &unused })
        each->RoundAsStored(); // or every band of a loaded project would count
    return band != unused;
}

} // namespace

BandGraphType::BandGraphType(MLive<MEqualizerBase> equalizer)
    : MGraphWithRanges(equalizerRanges)
    , model(std::move(equalizer))
{
    onTop = true;
    for (int band = 0; band < MEqualizerBase::bandCount; ++band)
        bands.push_back(model.Part([band](MEqualizerBase& whole) { return &whole.bands[band]; }));
}

BandGraphType::~BandGraphType()
{
    MGuard("BandGraphType::~BandGraphType", [&] { EndDrag(); });
}

void BandGraphType::WriteHelp(MXMLElement& help) const
{
    AddHelpHint(help,
        "<control>Left mouse button</control> can be used to drag a <i>point</i> or <i>point width</i>. Hold "
        "<control>Ctrl</control> for more accuracy. Hold <control>Shift</control> to change only the gain. Hold "
        "<control>Alt</control>, once you are dragging, to change only the frequency. <control>Esc</control> takes the "
        "drag back.");
    AddHelpHint(help, "<control>Left mouse button double-click</control> enables or disables the point.");
    AddHelpHint(help,
        "<control>Mouse wheel</control> modifies a <i>point width</i>. Hold <control>Ctrl</control> for more "
        "accuracy.");
    AddHelpHint(help,
        "<control>Right mouse button</control> opens the settings of a band. Hold <control>Ctrl</control> for its "
        "advanced settings.");
}

// ---- What is under the mouse

MPoint BandGraphType::GetCenter(int band) const
{
    return GetTransform().ToWholePixel({ bands[band]->frequency, bands[band]->gain });
}

// The band whose disc is at a point. Where discs overlap, the first that is on, or else the last. One on the edge of
// the range can be picked up on both sides of it, as it is painted.
int BandGraphType::HitPoint(MPoint point) const
{
    const MRect& area = GetHost()->GetGraphArea();
    int found = -1;
    for (int band = 0; band < MEqualizerBase::bandCount; ++band)
        if (const MPoint center = GetCenter(band), off = point - center;
            std::abs(off.x) <= radius && std::abs(off.y) <= radius && (area.Contains(point) || area.Contains(center))) {
            if (bands[band]->isEnabled)
                return band;
            found = band;
        }
    return found;
}

// A handle can be hit anywhere along its travel.
int BandGraphType::HitWidthHandle(MPoint point) const
{
    const int reach = radius + GetHost()->ScaleX(handleGap + handleTravel);
    for (int band = 0; band < MEqualizerBase::bandCount; ++band)
        if (const MPoint off = point - GetCenter(band);
            bands[band]->isEnabled && HasWidth(*bands[band]) && std::abs(off.x) <= reach && std::abs(off.y) <= radius)
            return band;
    return -1;
}

int BandGraphType::HitGainHandle(MPoint point) const
{
    const int reach = radius + GetHost()->ScaleY(handleGap + handleTravel);
    for (int band = 0; band < MEqualizerBase::bandCount; ++band)
        if (const MPoint off = point - GetCenter(band);
            bands[band]->isEnabled && HasGain(*bands[band]) && std::abs(off.x) <= radius && std::abs(off.y) <= reach)
            return band;
    return -1;
}

BandGraphType::Hit BandGraphType::HitTest(MPoint point) const
{
    if (const int band = HitPoint(point); band >= 0)
        return { Handle::Point, band };
    if (!GetHost()->GetGraphArea().Contains(point))
        return {};
    if (const int band = HitWidthHandle(point); band >= 0)
        return { Handle::Width, band };
    if (const int band = HitGainHandle(point); band >= 0)
        return { Handle::DynamicGain, band };
    return {};
}

std::optional<MStdCursor> BandGraphType::GetCursor(const MGraphEditor&, MPoint point) const
{
    if (dragged)
        return dragged.handle == Handle::Point ? MStdCursor::Move : MStdCursor::Hollow;
    switch (HitTest(point).handle) {
    case Handle::Point:
        return MStdCursor::Move;
    case Handle::Width:
        return MStdCursor::ArrowLeftRight;
    case Handle::DynamicGain:
        return MStdCursor::ArrowUpDown;
    default:
        return {};
    }
}

// ---- Clicks and the wheel

bool BandGraphType::ProcessEvent(MGraphEditor& host, const MSystemEvent& event)
{
    const MPoint point = host.FromWindow(event.position);
    const bool wasDragging = static_cast<bool>(dragged);
    switch (event.type) {
    case MSystemEvent::LeftDown:
        BeginDrag(host, HitTest(point), event.position);
        return static_cast<bool>(dragged);
    case MSystemEvent::MouseMove:
        if (handleDrag)
            DragHandle(handleDrag->Move(event.position), event.input);
        else if (dragged && point != lastPoint)
            DragPoint(point, event.input);
        return wasDragging;
    case MSystemEvent::DataLoaded:
        if (wasDragging)
            beforeDrag = *bands[dragged.band];
        return wasDragging;
    case MSystemEvent::KeyDown:
        if (!wasDragging || event.key != MKey::Escape)
            return false;
        bands[dragged.band].Set(beforeDrag);
        [[fallthrough]];
    case MSystemEvent::LeftUp:
        if (handleDrag)
            handleDrag->End();
        [[fallthrough]];
    case MSystemEvent::MouseLeave:
    case MSystemEvent::Hidden:
        EndDrag();
        return wasDragging;
    case MSystemEvent::LeftDoubleClick:
        return OnDoubleClick(host, event);
    case MSystemEvent::RightDown:
        rightPressed = wasDragging ? Hit() : HitTest(point);
        return static_cast<bool>(rightPressed);
    case MSystemEvent::RightUp:
        return OnRightUp(point, event.input);
    case MSystemEvent::MouseWheel:
        return OnWheel(point, event);
    default:
        return false;
    }
}

bool BandGraphType::OnDoubleClick(MGraphEditor& host, const MSystemEvent& event)
{
    EndDrag();
    const MPoint point = host.FromWindow(event.position);
    const Hit hit = HitTest(point);
    if (!hit)
        return host.GetGraphArea().Contains(point) && CreateBand(host, event);
    if (hit.handle == Handle::Point)
        bands[hit.band].Change([](BandPoint& band) { band.isEnabled = !band.isEnabled; });
    else
        ResetHandle(hit);
    return true;
}

// A band that is off starts anew under the mouse, and follows it while the button is held: the nearest one without
// settings of its own, or else the nearest.
bool BandGraphType::CreateBand(MGraphEditor& host, const MSystemEvent& event)
{
    const MPointD value = GetTransform().ToValue(host.FromWindow(event.position));
    const auto rank = [&](int band) {
        const BandPoint& candidate = *bands[band];
        return std::pair(IsSetUp(candidate), std::hypot(candidate.frequency - value.x, candidate.gain - value.y));
    };
    int chosen = -1;
    for (int band = 0; band < MEqualizerBase::bandCount; ++band)
        if (!bands[band]->isEnabled && (chosen < 0 || rank(band) < rank(chosen)))
            chosen = band;
    if (chosen < 0)
        return false;

    BandPoint created;
    created.isEnabled = true;
    BandSettings::frequency.Set(created, value.x);
    BandSettings::gain.Set(created, value.y);
    BeginDrag(host, { Handle::Point, chosen }, event.position);
    bands[chosen].Set(created);
    return true;
}

bool BandGraphType::OnRightUp(MPoint point, MInputState input)
{
    const Hit pressed = std::exchange(rightPressed, {}), hit = HitTest(point);
    if (!pressed || hit.band != pressed.band)
        return static_cast<bool>(pressed);
    if (hit.handle != Handle::Point)
        ResetHandle(hit);
    else if (const auto handler = onPointContext)
        handler(hit.band, input);
    return true;
}

void BandGraphType::ResetHandle(Hit hit)
{
    if (MWindows::Get().GetSystem().IsClosingClick())
        return;
    const BandSetting& setting = hit.handle == Handle::Width ? BandSettings::width : BandSettings::dynamicsDepth;
    bands[hit.band].Change([&](BandPoint& band) { setting.Reset(band); });
}

bool BandGraphType::OnWheel(MPoint point, const MSystemEvent& event)
{
    const Hit hit = HitTest(point);
    if (hit.handle != Handle::Point || !HasWidth(*bands[hit.band]))
        return false;
    const double delta = event.GetWheelSteps() * (event.input.control ? fineStep : wheelStep);
    bands[hit.band].Change([&](BandPoint& band) { BandSettings::width.Set(band, band.width + delta); });
    return true;
}

// ---- Drags

void BandGraphType::BeginDrag(MGraphEditor& host, Hit hit, MPoint inWindow)
{
    EndDrag();
    if (!hit)
        return;
    dragged = hit;
    beforeDrag = *bands[hit.band];
    lastPoint = host.FromWindow(inWindow);
    isLeftHandle = lastPoint.x < GetCenter(hit.band).x;
    if (hit.handle != Handle::Point)
        handleDrag.emplace(host).Begin(inWindow);
    isSoloing = model->autoListens;
    if (isSoloing)
        model.Change([&](MEqualizerBase& edited) { edited.listening.soloBand = hit.band; });
    Invalidate();
}

void BandGraphType::DragPoint(MPoint point, MInputState input)
{
    const MPoint delta = point - std::exchange(lastPoint, point);
    const MPointD underMouse = GetTransform().ToValue(point);
    bands[dragged.band].Change([&](BandPoint& band) {
        const MPointD finely{ band.frequency + delta.x * fineStep * ranges.x.Length(),
            band.gain - delta.y * fineStep * ranges.y.Length() };
        const MPointD wanted = input.control ? finely : underMouse;
        if (!input.shift)
            BandSettings::frequency.Set(band, wanted.x);
        if (!input.alt)
            BandSettings::gain.Set(band, wanted.y);
    });
    Invalidate(); // the readout follows the mouse also where the band can't
}

void BandGraphType::DragHandle(MPoint delta, MInputState input)
{
    const bool isWidth = dragged.handle == Handle::Width;
    const int pixels = !isWidth ? -delta.y : isLeftHandle ? -delta.x : delta.x;
    if (pixels == 0)
        return;
    const BandSetting& setting = isWidth ? BandSettings::width : BandSettings::dynamicsDepth;
    const double step = (input.control ? fineStep : handleStep) * (setting.range.maximum - setting.range.minimum);
    bands[dragged.band].Change([&](BandPoint& band) {
        // Dragging away and back has to end at exactly 0 dB, where a band stops being dynamic.
        const double value = setting.Get(band) + pixels * step;
        setting.Set(band, std::abs(value) < 1e-9 ? 0 : value);
    });
}

void BandGraphType::EndDrag()
{
    handleDrag.reset();
    if (std::exchange(isSoloing, false))
        model.Change([](MEqualizerBase& edited) { edited.listening.soloBand = -1; });
    if (std::exchange(dragged, {}))
        Invalidate();
}
