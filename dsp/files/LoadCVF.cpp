#include "dsp/files/FileFields.h"
#include "dsp/files/LoadAudioFile.h"
#include "dsp/files/MSampleFormat.h"

#include <algorithm>

namespace {

constexpr int sampleSize = 4;

void ReadChannel(MStream& stream, std::vector<float>& samples, int frameCount, double scale)
{
    constexpr int blockFrames = 1024;
    samples.reserve(frameCount);
    for (int left = frameCount; left > 0; left -= blockFrames) {
        const int count = std::min(left, blockFrames);
        unsigned char block[blockFrames * sampleSize];
        ReadOrRefuse(stream, block, count * sampleSize, "Could not load samples.");
        for (int i = 0; i < count; ++i)
            samples.push_back(static_cast<float>(LittleEndian<sampleSize>(block + i * sampleSize) * scale));
    }
}

} // namespace

// The channels are stored one after the other, as integers whose maximum stands for the peak level.
MAudioFileInfo LoadCVF(MStream& stream)
{
    unsigned char header[60];
    ReadOrRefuse(stream, header, sizeof header, "No CVF header found.");
    const MSampleFormat format{
        .channelCount = LittleEndian<4>(header + 40),
        .sampleRate = static_cast<double>(LittleEndian<4>(header + 36)),
        .bitsPerSample = 8 * sampleSize,
    };
    const int frameCount = LittleEndian<4>(header + 44);
    if (!HasTag(header, "CVF1") || format.channelCount < 1 || format.sampleRate < 1 || frameCount < 1)
        ThrowInvalidContents("Invalid CVF header.");

    MAudioFileInfo sound = format.CreateSound();
    sound.peak = std::bit_cast<float>(LittleEndian<4>(header + 48));
    if (frameCount > GetRemainingSize(stream) / format.GetFrameSize())
        ThrowInvalidContents("Could not load samples.");
    for (std::vector<float>& samples : sound.channels)
        ReadChannel(stream, samples, frameCount, sound.peak / 2147483647.0);
    return sound;
}
