#pragma once

// Audio passes between processing stages as an array of 128 channel pointers for each direction, eight for each bus.
// Channel c of bus b is at b * busStride + c. The main bus comes first, side chains follow; an output bus goes with the
// input bus of its number.
inline constexpr int busStride = 8;
inline constexpr int maximalBuses = 16;
inline constexpr int maximalChannels = busStride * maximalBuses;

// Which buses and channels of those arrays are in use.
struct MChannelLayout {
    int inputBuses = 0;
    int outputBuses = 0;
    int channelsPerBus = 2; // channels that the plugin offers
    int connectedInputs = 2; // channels of the main input that the host has connected
    int connectedSideChains = 2; // the same of each side chain
    int connectedOutputs = 2; // the same of each output bus
    int width = 2; // the larger of main input and output: the channels that are processed or passed through
    int effectChannels = 2; // what the effect gets of each bus; none when all surround channels are switched off
};
