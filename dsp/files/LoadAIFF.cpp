#include "core/RoundHalfUp.h"
#include "core/files/MStream.h"
#include "dsp/files/FileFields.h"
#include "dsp/files/LoadAudioFile.h"
#include "dsp/files/MSampleFormat.h"

#include <cmath>
#include <optional>

namespace {

// A floating-point number of 80 bits: sign, 15 bits of exponent, and all 64 bits of the mantissa.
double DecodeExtended(const unsigned char* bytes)
{
    const int exponent = (BigEndian<2>(bytes) & 0x7FFF) - 16383;
    const double high = static_cast<std::uint32_t>(BigEndian<4>(bytes + 2));
    const double low = static_cast<std::uint32_t>(BigEndian<4>(bytes + 6));
    const double size = std::ldexp(high, exponent - 31) + std::ldexp(low, exponent - 63);
    return bytes[0] & 0x80 ? -size : size;
}

MSampleFormat ReadCommonChunk(MStream& stream, int size)
{
    constexpr int knownSize = 18;
    unsigned char fields[knownSize];
    stream.ReadRequired(fields, knownSize);
    if (size < knownSize)
        ThrowInvalidContents("Invalid chunk length.");
    return {
        .channelCount = BigEndian<2>(fields),
        .sampleRate = RoundHalfUp(DecodeExtended(fields + 8)),
        .bitsPerSample = BigEndian<2>(fields + 6),
        .order = std::endian::big,
    };
}

MAudioFileInfo ReadSoundChunk(MStream& stream, int size, const MSampleFormat& format)
{
    constexpr int fieldsSize = 8;
    unsigned char fields[fieldsSize];
    stream.ReadRequired(fields, fieldsSize);
    const int offset = BigEndian<4>(fields);
    if (offset < 0 || offset > size - fieldsSize)
        ThrowInvalidContents("Invalid chunk length.");
    stream.Seek(offset, MFileOrigin::Current);
    return format.ReadSound(stream, size - fieldsSize - offset, "Could not load AIFF samples.");
}

} // namespace

MAudioFileInfo LoadAIFF(MStream& stream)
{
    unsigned char signature[12];
    stream.ReadRequired(signature, sizeof signature);
    if (!HasTag(signature, "FORM") || !HasTag(signature + 8, "AIFF"))
        ThrowInvalidContents("The stream is not an AIFF standard file.");

    // The two chunks may stand in either order.
    std::optional<MSampleFormat> format;
    std::int64_t soundStart = 0;
    int soundSize = 0;
    while (!format || soundStart == 0) {
        unsigned char header[8];
        stream.ReadRequired(header, sizeof header);
        const int size = BigEndian<4>(header + 4);
        if (size < 0)
            ThrowInvalidContents("Invalid chunk length.");
        const std::int64_t start = stream.GetPosition();
        if (HasTag(header, "COMM")) {
            format = ReadCommonChunk(stream, size);
        } else if (HasTag(header, "SSND")) {
            soundStart = start;
            soundSize = size;
        }
        stream.Seek(start + size + size % 2);
    }
    stream.Seek(soundStart);
    return ReadSoundChunk(stream, soundSize, *format);
}
