#include "core/files/MStream.h"
#include "dsp/files/FileFields.h"
#include "dsp/files/LoadAudioFile.h"
#include "dsp/files/MSampleFormat.h"

#include <optional>

namespace {

void ReadSignature(MStream& stream)
{
    unsigned char header[12];
    ReadOrRefuse(stream, header, sizeof header, "No WAVE header found.");
    if (!HasTag(header, "RIFF"))
        ThrowInvalidContents("The stream is not a RIFF standard file.");
    if (!HasTag(header + 8, "WAVE"))
        ThrowInvalidContents("Not a WAVE file.");
}

int ReadChunkSize(MStream& stream, const char* reason)
{
    unsigned char size[4];
    ReadOrRefuse(stream, size, sizeof size, reason);
    return LittleEndian<4>(size);
}

MSampleFormat ReadFormatChunk(MStream& stream)
{
    constexpr int integerTag = 1, floatTag = 3;
    constexpr int knownSize = 16;
    const int size = ReadChunkSize(stream, "No format chunk found.");
    unsigned char fields[knownSize];
    ReadOrRefuse(stream, fields, knownSize, "No format chunk found.");
    if (size < knownSize)
        ThrowInvalidContents("Invalid chunk length.");
    const int tag = LittleEndian<2>(fields);
    if (tag != integerTag && tag != floatTag)
        ThrowInvalidContents("Invalid WAVE file format tag contents.");
    stream.Seek(size - knownSize, MFileOrigin::Current);
    return {
        .channelCount = LittleEndian<2>(fields + 2),
        .sampleRate = static_cast<double>(LittleEndian<4>(fields + 4)),
        .bitsPerSample = LittleEndian<2>(fields + 14),
        .isFloat = tag == floatTag,
    };
}

void SkipChunk(MStream& stream)
{
    const std::int64_t size = ReadChunkSize(stream, "No unknown chunk length found.");
    if (size < 0)
        ThrowInvalidContents("Invalid chunk length.");
    stream.Seek(size + size % 2, MFileOrigin::Current);
}

} // namespace

MAudioFileInfo LoadWAV(MStream& stream)
{
    ReadSignature(stream);
    std::optional<MSampleFormat> format;
    for (;;) {
        unsigned char name[4];
        ReadOrRefuse(stream, name, sizeof name, "No chunk identifier found.");
        if (HasTag(name, "data"))
            break;
        if (HasTag(name, "fmt "))
            format = ReadFormatChunk(stream);
        else
            SkipChunk(stream);
    }

    const int size = ReadChunkSize(stream, "No data chunk length found.");
    if (size < 1)
        ThrowInvalidContents("Invalid data chunk length.");
    if (!format)
        ThrowInvalidContents("No format chunk found.");
    return format->ReadSound(stream, size, "Could not load WAV samples.");
}
