#pragma once

#include <bit>
#include <cstdint>

namespace Steinberg::Vst {

// One bit for each channel; the channels of a bus follow the order of the bits.
using SpeakerArrangement = std::uint64_t;

constexpr SpeakerArrangement kStereo = 0x3;
constexpr SpeakerArrangement k80Music = 0x737;

constexpr std::int32_t ChannelCount(SpeakerArrangement arrangement)
{
    return std::popcount(arrangement);
}

} // namespace Steinberg::Vst
