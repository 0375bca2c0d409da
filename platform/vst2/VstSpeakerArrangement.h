#pragma once

#include <cstdint>

namespace Vst2 {

enum SpeakerArrangementType : std::int32_t {
    kSpeakerArrMono = 0,
    kSpeakerArrStereo = 1,
    kSpeakerArr80Music = 25,
};

// The header of the host's speaker arrangement. One record for each speaker follows, but hosts allocate fewer or more
// than the formal eight, so nobody may look at those.
struct VstSpeakerArrangement {
    std::int32_t type;
    std::int32_t numChannels;
};

} // namespace Vst2
