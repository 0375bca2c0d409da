#pragma once

#include <cstddef>
#include <vector>

namespace host {

struct Sound {
    int rate = 48000;
    std::vector<std::vector<float>> channels;

    Sound() = default;
    Sound(int rate, std::size_t channelCount, std::size_t frames)
        : rate(rate)
        , channels(channelCount, std::vector<float>(frames))
    {
    }

    std::size_t Frames() const { return channels.empty() ? 0 : channels.front().size(); }
};

} // namespace host
