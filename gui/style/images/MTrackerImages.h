#pragma once

#include "gui/style/MControlLook.h"
#include "gui/style/images/MImageStates.h"

// The look of trackers, or of progress bars: a track, the bar on it, and perhaps a strip at the right for typing.
struct MTrackerImages {
    void Read(const MXMLElement& element, const MStyleSource& source);

    MRect GetValueRectangle(const MControlLook& control) const; // empty when the strip isn't shown
    double PositionToValue(const MControlLook& control, int x) const;
    void Paint(const MControlLook& control, MDrawer& drawer) const;

    MImageStates body;
    MImageStates bar; // laid out like the body, and cut to the value
    MImageStates edge; // also laid out like the body, and cut to a fine line at the ends of the bar
    int edgeWidth = 1;
    std::optional<MImageStates> valueButton;
    bool barOverBody = false; // otherwise the body is painted only beside the bar
    int margin = 0; // at both ends of the track

private:
    MRect GetTrack(const MControlLook& control) const;
};
