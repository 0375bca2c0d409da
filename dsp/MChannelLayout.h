#pragma once

// How sound is handed from station to station: an array of 128 pointers a direction, eight for each bus. Channel c of
// bus b is at b * busStride + c. The main bus comes first, side chains follow; an output bus goes with the input bus of
// its number.
inline constexpr int busStride = 8;
inline constexpr int maximalBuses = 16;
inline constexpr int maximalChannels = busStride * maximalBuses;

// What of it is in use.
struct MChannelLayout {
    int inputBuses = 0;
    int outputBuses = 0;
    int channelsPerBus = 2; // that the plugin offers
    int connectedInputs = 2; // that the host uses of them
    int connectedOutputs = 2;
    int width = 2; // the larger of the two: what is processed or passed through
    int effectChannels = 2; // what the effect gets of each bus; none when all surround channels are switched off
};
