#pragma once

#include "dsp/files/MAudioFileInfo.h"

#include <bit>
#include <cstdint>
#include <span>

class MStream;

// How interleaved samples are stored. Samples of 8 bits are signed in big-endian files and unsigned in the others.
struct MSampleFormat {
    // Raises "Invalid file contents." when the format is impossible.
    void Check() const;
    int GetFrameSize() const { return bitsPerSample / 8 * channelCount; }

    // A sound of this format without frames.
    MAudioFileInfo CreateSound() const;
    // Appends the whole frames to the sound. Raises for widths other than 8, 16, 24 and 32 bits.
    void ConvertInterleaved(std::span<const unsigned char> bytes, MAudioFileInfo& sound) const;
    // Reads and converts the whole frames in the next byteCount bytes. Raises with `reason` when the file is shorter.
    MAudioFileInfo ReadSound(MStream& stream, int byteCount, const char* reason) const;

    int channelCount = 0;
    double sampleRate = 0;
    int bitsPerSample = 0;
    bool isFloat = false; // counts for 32 bits only
    std::endian order = std::endian::little;
};
