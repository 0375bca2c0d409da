#pragma once

#include "core/text/MString.h"

// Which part of the sound the effect processes. What it leaves out passes through, delayed to match.
enum class MChannelMode { LeftRight, Left, Right, Mid, Side, MidSide, LeftRightInverted, Surround };
constexpr int channelModeCount = 8;

struct MChannelModeInfo {
    const char* name; // documents store it
    const char* displayName;
    const char* shortName;
    const char* help;
    unsigned channels; // the channels that the effect gets: a bit for each position in a bus
    bool midSide; // the first two channels are encoded as mid and side
};

const MChannelModeInfo& GetChannelModeInfo(MChannelMode mode);
// Finds a mode by its name, without regard to case and accents; an unknown name gives LeftRight.
MChannelMode ParseChannelMode(const MString& name);
