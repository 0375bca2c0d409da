#pragma once

#include "values/descriptions/TextCallbacks.h"

// Texts and ranges that the settings of MIDI controllers, note controllers and the preset switch share.
extern const MTextCallback MIDIChannelTextCallback; // 1 to 16; 0 for all
extern const MTextCallback MIDISourceTextCallback; // a controller number or an MController::Source

inline constexpr char midiChannelHelp[] = "<name>Channel</name> defines controller MIDI channel.";
inline constexpr char midiSourceHelp[] = "<name>Controller</name> defines source controller.";
