#pragma once

#include "plugin/MMIDITime.h"

// A note-on or note-off.
struct MNoteEvent {
    MMIDITime time;
    int channel = 0;
    int note = 0;
    double velocity = 0; // 0 to 1
    bool on = false;

    // Filled by the processor: how often the note sounds after this event, how many notes the channel holds, and
    // whether the pedal is down. A note that the pedal holds still counts.
    int noteCount = 0;
    int channelNoteCount = 0;
    bool sustained = false;
};
