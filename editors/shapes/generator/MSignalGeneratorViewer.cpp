/*
 * Draws a generator's wave and, while editsPhase is set, turns drags, wheel steps and double
 * clicks into phase changes. Those all pass through SetPhase, which edits the live generator and
 * moves its revision on. The constructor ties that revision to a repaint, and Paint then fetches
 * the wave through GetWave, which computes it again only for a revision it hasn't seen.
 */
#include "editors/shapes/generator/MSignalGeneratorViewer.h"

#include "dsp/generator/SignalGeneratorSettings.h"
#include "editors/shapes/PaintWave.h"
#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/window/Rules.h"

MSignalGeneratorViewer::MSignalGeneratorViewer(MControl* parent, MString name, MLive<MSignalGenerator> live)
    : MControl(parent, std::move(name))
    , generator(std::move(live))
{
    SetControlType(MControlType::NoBackground);
    options.tabStop = false;
    // The outer function reads the phase when it is called, and the function that it returns keeps
    // that copy, so running it later brings back the phase of that moment.
    prepareTakeBack = [this] { return [this, phase = generator->operations.phase] { SetPhase(phase); }; };
    FollowChange(
        *this, [this] { return generator.GetRevision(); }, [this] { Invalidate(); });
}

const MWave& MSignalGeneratorViewer::GetWave()
{
    // computedRevision starts out empty, which differs from any number, so the first call computes
    // in any case.
    if (const std::uint64_t revision = generator.GetRevision(); revision != computedRevision) {
        computer.Prepare(*generator);
        computedRevision = revision;
    }
    return computer.GetWave();
}

void MSignalGeneratorViewer::Paint(MDrawer& drawer)
{
    const MRect area = GetClientRect().Shrunk(ScaleX(5), ScaleY(5));
    if (area.width < 1)
        return;
    const MColor color = drawer.GetColor(MStdColor::Shape);
    const double middle = area.top + (area.height - 1) / 2.0;
    drawer.SmoothLine(
        std::vector<MPointD>{ { double(area.left), middle }, { double(area.Right()), middle } }, 1, Faded(color, 80));
    PaintPeriod(drawer, area, GetWave(), Faded(color, 200));
}

MStdCursor MSignalGeneratorViewer::GetCursor(MPoint point) const
{
    if (isDragging)
        return MStdCursor::Hollow;
    return editsPhase ? MStdCursor::ArrowLeftRight : MControl::GetCursor(point);
}

void MSignalGeneratorViewer::SetPhase(double phase)
{
    generator.Change([=](MSignalGenerator& edited) { SignalGeneratorSettings::phase.Set(edited, phase); });
    PostNotify();
}

bool MSignalGeneratorViewer::OnEvent(const MSystemEvent& event)
{
    if (!editsPhase)
        return MControl::OnEvent(event);
    switch (event.type) {
    case MSystemEvent::LeftDown:
        isDragging = true;
        drag.Begin(event.position);
        return true;
    case MSystemEvent::MouseMove:
        if (!isDragging)
            break;
        // A drag across the whole width adds 1 to the phase: 50 pixels of 200 add 0.25. The
        // maximum avoids a division by zero, and purely vertical moves don't edit the generator.
        if (const int delta = drag.Move(event.position).x)
            SetPhase(generator->operations.phase + double(delta) / std::max(GetClientRect().width, 1));
        return true;
    case MSystemEvent::LeftUp:
        // The button can come up without a drag, for instance after MouseLeave has cleared the
        // flag, and then there is nothing to end.
        if (std::exchange(isDragging, false))
            drag.End();
        return true;
    case MSystemEvent::MouseLeave:
    case MSystemEvent::Hidden:
        isDragging = false;
        break;
    case MSystemEvent::LeftDoubleClick:
        SetPhase(0);
        return true;
    case MSystemEvent::MouseWheel:
        SetPhase(generator->operations.phase + 0.01 * event.GetWheelSteps());
        return true;
    default:
        break;
    }
    return MControl::OnEvent(event);
}
