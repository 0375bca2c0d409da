#pragma once

#include <cstdint>

namespace Vst2 {

enum TimeInfoFlags : std::int32_t {
    kVstTransportChanged = 0x1,
    kVstTransportPlaying = 0x2,
    kVstTransportCycleActive = 0x4,
    kVstAutomationWriting = 0x40,
    kVstAutomationReading = 0x80,
    kVstPpqPosValid = 0x200,
    kVstTempoValid = 0x400,
    kVstBarsValid = 0x800,
    kVstCyclePosValid = 0x1000,
    kVstTimeSigValid = 0x2000,
};

// The host's transport. A host may fill less or more than it was asked for: the flags tell what is valid.
struct VstTimeInfo {
    double samplePos;
    double sampleRate;
    double nanoSeconds;
    double ppqPos;
    double tempo;
    double barStartPos;
    double cycleStartPos;
    double cycleEndPos;
    std::int32_t timeSigNumerator;
    std::int32_t timeSigDenominator;
    std::int32_t smpteOffset;
    std::int32_t smpteFrameRate;
    std::int32_t samplesToNextClock;
    std::int32_t flags;
};
static_assert(sizeof(VstTimeInfo) == 88);

} // namespace Vst2
