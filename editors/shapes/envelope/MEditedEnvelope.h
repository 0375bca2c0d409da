#pragma once

#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "dsp/MStepSequence.h"
#include "editors/shapes/MWorkingCopy.h"
#include "editors/shapes/envelope/EnvelopeEditing.h"

// A live curve and the rules of its editor. A graph shares it with its menu and its presets, any of which may outlive
// the others.
class MEditedEnvelope {
public:
    explicit MEditedEnvelope(const MLive<MEnvelope>& live)
        : curve(live)
    {
    }

    // Applies an edit, hands the result to the owner and posts onChange, unless nothing has changed.
    void Change(const std::function<void(MEnvelope&)>& edit);
    void Revert();
    // A preset that can't be loaded changes nothing.
    bool StorePreset(const MXMLDocument& preset);

    bool HasRoomForPoint() const { return std::ssize(curve->points) < maximalPointCount; }
    bool HasPointToSpare() const { return std::ssize(curve->points) > minimalPointCount; }

    const MWorkingCopy<MEnvelope> curve;
    MEvent<MOnNotifyParams> onChange;

    int minimalPointCount = 0; // with no more than these, the double click and "Clear points" delete none
    int maximalPointCount = maximalEnvelopePoints;
    double baseValue = 0; // the fill reaches to this value, and steps grow from it
    // A curve that loses its last point gets end points at these heights, as its owner would give it at the next save.
    double defaultFirstY = 0, defaultLastY = 0;
    std::optional<MStepSequence> steps; // as "Step sequencer" has left them
};
