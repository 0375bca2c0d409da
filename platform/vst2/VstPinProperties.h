#pragma once

#include "platform/FixedText.h"
#include "platform/vst2/VstSpeakerArrangement.h"

namespace Vst2 {

enum PinFlags : std::int32_t {
    kVstPinIsActive = 1,
    kVstPinIsStereo = 2, // The first channel of a pair.
    kVstPinUseSpeaker = 4, // The arrangement below is valid.
};

// One audio channel as the host shows it.
struct VstPinProperties {
    FixedText<char, 64> label;
    std::int32_t flags;
    std::int32_t arrangementType;
    FixedText<char, 8> shortLabel;
    char future[48];
};
static_assert(sizeof(VstPinProperties) == 128);

} // namespace Vst2
