#include "plugin/MChannelMode.h"

static constexpr MChannelModeInfo modes[channelModeCount] = {
    { "Left + Right", "Left + Right", "L+R", "Default setting for stereo (or mono) processing.", 0b11, false },
    { "Left", "Left", "L", "Processes the left channel only.", 0b01, false },
    { "Right", "Right", "R", "Processes the right channel only.", 0b10, false },
    { "Mono", "Mid", "M", "Processes only what both channels have in common.", 0b01, true },
    { "Stereo", "Side", "S", "Processes only what differs between the channels.", 0b10, true },
    { "Mono + Stereo", "Mid + Side", "M+S", "Processes both of these, separately.", 0b11, true },
    { "Left + Right (neg)", "Left + Right (neg)", "L+R-", "Processes both channels, but inverts the right one.", 0b11,
        false },
    { "Surround", "Surround", "7.1", "Surround processing of up to 8 channels.", 0xFF, false },
};

const MChannelModeInfo& GetChannelModeInfo(MChannelMode mode)
{
    return modes[static_cast<int>(mode)];
}

MChannelMode ParseChannelMode(const MString& name)
{
    int index = 0;
    for (const MChannelModeInfo& mode : modes) {
        if (MString::CompareNoCase(name, mode.name) == 0)
            return static_cast<MChannelMode>(index);
        ++index;
    }
    return MChannelMode::LeftRight;
}
