/*
 * Describes the host's transport for one block, as a plugin reads it through ProcessData. The
 * state bits tell both what the transport does and which of the other fields are filled in.
 */
#pragma once

#include <cstdint>

namespace Steinberg::Vst {

// The host's transport at the start of a block.
struct ProcessContext {
    // Test the matching Valid bit before reading a field: a state of 0x402 means playing with a
    // usable tempo, but says nothing about the bar position.
    enum States : std::uint32_t {
        kPlaying = 0x2,
        kCycleActive = 0x4,
        kRecording = 0x8,
        kProjectTimeMusicValid = 0x200,
        kTempoValid = 0x400,
        kBarPositionValid = 0x800,
        kCycleValid = 0x1000,
        kTimeSigValid = 0x2000,
    };

    std::uint32_t state;
    double sampleRate;
    std::int64_t projectTimeSamples;
    std::int64_t systemTime;
    std::int64_t continousTimeSamples;
    // Musical positions count quarter notes, not samples.
    double projectTimeMusic;
    double barPositionMusic;
    double cycleStartMusic;
    double cycleEndMusic;
    double tempo;
    std::int32_t timeSigNumerator;
    std::int32_t timeSigDenominator;
    std::uint8_t chord[4];
    std::int32_t smpteOffsetSubframes;
    std::uint32_t frameRate[2];
    std::int32_t samplesToNextClock;
};
// Padding after state and after the last field brings the 104 bytes of data to 112.
static_assert(sizeof(ProcessContext) == 112);

} // namespace Steinberg::Vst
