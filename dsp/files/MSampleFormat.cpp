#include "dsp/files/MSampleFormat.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "dsp/files/FileFields.h"

#include <algorithm>
#include <limits>

namespace {

using Converter = void (*)(float* destination, const unsigned char* source, int stride, int count);

// The highest number stands for 1.
template <std::endian order, int width>
float FromInteger(const unsigned char* bytes)
{
    constexpr auto highest = static_cast<float>((std::uint32_t{ 1 } << (8 * width - 1)) - 1);
    return static_cast<float>(DecodeInteger<order, width>(bytes)) * (1 / highest);
}

float FromUnsignedByte(const unsigned char* bytes)
{
    return static_cast<float>(bytes[0] - 128) * (1 / 127.0f);
}

float FromFloat(const unsigned char* bytes)
{
    return std::bit_cast<float>(LittleEndian<4>(bytes));
}

template <float (*decode)(const unsigned char*)>
void Convert(float* destination, const unsigned char* source, int stride, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = decode(source + i * stride);
}

Converter ChooseConverter(const MSampleFormat& format)
{
    using std::endian;
    const bool isBig = format.order == endian::big;
    switch (format.bitsPerSample) {
    case 8:
        return isBig ? Convert<FromInteger<endian::big, 1>> : Convert<FromUnsignedByte>;
    case 16:
        return isBig ? Convert<FromInteger<endian::big, 2>> : Convert<FromInteger<endian::little, 2>>;
    case 24:
        return isBig ? Convert<FromInteger<endian::big, 3>> : Convert<FromInteger<endian::little, 3>>;
    case 32:
        if (format.isFloat)
            return Convert<FromFloat>;
        return isBig ? Convert<FromInteger<endian::big, 4>> : Convert<FromInteger<endian::little, 4>>;
    }
    throw MException(Translate("Invalid source bitrate."));
}

} // namespace

void MSampleFormat::Check() const
{
    if (channelCount < 1 || channelCount > MAudioFileInfo::maximalChannelCount)
        ThrowInvalidContents("Unsupported number of channels.");
    if (bitsPerSample < 8)
        ThrowInvalidContents("Unsupported sample size.");
    if (sampleRate < 1 || sampleRate > std::numeric_limits<int>::max())
        ThrowInvalidContents("Invalid sample rate.");
}

MAudioFileInfo MSampleFormat::CreateSound() const
{
    Check();
    return {
        .channels = std::vector<std::vector<float>>(channelCount),
        .sampleRate = sampleRate,
        .bitsPerSample = bitsPerSample,
        .isFloat = isFloat,
    };
}

void MSampleFormat::ConvertInterleaved(std::span<const unsigned char> bytes, MAudioFileInfo& sound) const
{
    const Converter convert = ChooseConverter(*this);
    const int frameCount = static_cast<int>(bytes.size()) / GetFrameSize();
    const int start = sound.GetFrameCount();
    if (frameCount == 0)
        return;
    if (frameCount > std::numeric_limits<int>::max() - start)
        ThrowInvalidContents("The sound is too long.");
    for (int channel = 0; channel < channelCount; ++channel) {
        std::vector<float>& samples = sound.channels[channel];
        samples.resize(start + frameCount);
        convert(samples.data() + start, bytes.data() + channel * bitsPerSample / 8, GetFrameSize(), frameCount);
    }
}

MAudioFileInfo MSampleFormat::ReadSound(MStream& stream, int byteCount, const char* reason) const
{
    MAudioFileInfo sound = CreateSound();
    const int frameCount = byteCount / GetFrameSize();
    // Check the file's size before allocating what its header merely claims.
    if (frameCount * GetFrameSize() > GetRemainingSize(stream))
        ThrowInvalidContents(reason);
    for (std::vector<float>& samples : sound.channels)
        samples.reserve(frameCount);

    constexpr int blockFrames = 4096;
    std::vector<unsigned char> block;
    for (int left = frameCount; left > 0; left -= blockFrames) {
        block.resize(std::min(left, blockFrames) * GetFrameSize());
        ReadOrRefuse(stream, block.data(), static_cast<int>(block.size()), reason);
        ConvertInterleaved(block, sound);
    }
    return sound;
}
