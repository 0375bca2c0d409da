#pragma once

#include "core/text/MString.h"

// Which part of the sound the effect processes. What it leaves out passes through, as late as the rest.
enum class MChannelMode { LeftRight, Left, Right, Mid, Side, MidSide, LeftRightInverted, Surround };
constexpr int channelModeCount = 8;

struct MChannelModeInfo {
    const char* name; // documents store it
    const char* displayName;
    const char* shortName;
    const char* help;
    unsigned channels; // that the effect gets: a bit for each position in a bus
    bool midSide; // the first two channels are coded as middle and side
};

const MChannelModeInfo& GetChannelModeInfo(MChannelMode mode);
// Without regard to case and accents; an unknown name gives the default mode.
MChannelMode ParseChannelMode(const MString& name);
