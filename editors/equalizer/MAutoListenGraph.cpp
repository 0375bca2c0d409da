#include "editors/equalizer/MAutoListenGraph.h"

#include "core/MGuard.h"
#include "gui/graphs/MGraphEditor.h"

#include <cmath>

MAutoListenGraph::MAutoListenGraph(MLive<MEqualizerBase> model)
    : model(std::move(model))
{
}

MAutoListenGraph::~MAutoListenGraph()
{
    MGuard("MAutoListenGraph::~MAutoListenGraph", [&] { StopListening(); });
}

void MAutoListenGraph::Paint(MGraphEditor& host, MDrawer&)
{
    if (isListening)
        host.SetReadout(GetReadout());
}

MString MAutoListenGraph::GetReadout() const
{
    const double hertz = std::pow(10, model->listening.frequency);
    return FormatFrequency(hertz) + "\n" + FrequencyToNoteText(hertz);
}

bool MAutoListenGraph::ProcessEvent(MGraphEditor& host, const MSystemEvent& event)
{
    const MPoint point = host.FromWindow(event.position);
    const bool wasListening = isListening;
    switch (event.type) {
    case MSystemEvent::LeftDown:
        if (!MRect::OfSize(host.GetSize()).Contains(point) || !(model->autoListens || event.input.shift))
            return false;
        ListenAt(host, point);
        return true;
    case MSystemEvent::MouseMove:
        if (isListening)
            ListenAt(host, point);
        return isListening;
    case MSystemEvent::LeftUp:
    case MSystemEvent::MouseLeave:
    case MSystemEvent::Hidden:
        StopListening();
        return wasListening;
    default:
        return false;
    }
}

void MAutoListenGraph::ListenAt(const MGraphEditor& host, MPoint point)
{
    const MPointD value = host.GetTransform({ .x = audibleLogFrequencies }).ToValue(point);
    isListening = true;
    model.Change([&](MEqualizerBase& edited) {
        edited.listening.isAtPosition = true;
        edited.listening.frequency = audibleLogFrequencies.Clamp(value.x);
        edited.listening.width = MGraphRange().Clamp(value.y);
    });
    Invalidate();
}

void MAutoListenGraph::StopListening()
{
    if (!std::exchange(isListening, false))
        return;
    model.Change([](MEqualizerBase& edited) { edited.listening.isAtPosition = false; });
    Invalidate();
}
