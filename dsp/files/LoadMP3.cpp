#include "core/files/MStream.h"
#include "dsp/files/ExtractMPEGAudio.h"
#include "dsp/files/FileFields.h"
#include "dsp/files/LoadAudioFile.h"
#include "dsp/files/MSampleFormat.h"

#include <limits>
#include <memory>
#include <mpg123.h>

namespace {

using Decoder = std::unique_ptr<mpg123_handle, decltype(&mpg123_delete)>;

constexpr const char* initializationFailed = "Error initializing MPEG decoder.";
constexpr const char* decodingFailed = "Error decompressing MPEG stream.";

Decoder OpenDecoder(MStream& stream)
{
    const std::int64_t size = stream.GetSize();
    if (size > std::numeric_limits<int>::max())
        ThrowInvalidContents("The sound is too long.");
    std::vector<unsigned char> file(size);
    stream.ReadRequired(file.data(), static_cast<int>(size));
    ExtractMPEGAudio(file);

    Decoder decoder(mpg123_new(nullptr, nullptr), mpg123_delete);
    const bool isOpen = decoder && mpg123_param(decoder.get(), MPG123_ADD_FLAGS, MPG123_QUIET, 0) == MPG123_OK
        && mpg123_format_none(decoder.get()) == MPG123_OK
        && mpg123_format2(decoder.get(), 0, MPG123_MONO | MPG123_STEREO, MPG123_ENC_SIGNED_16) == MPG123_OK
        && mpg123_open_feed(decoder.get()) == MPG123_OK
        && mpg123_feed(decoder.get(), file.data(), file.size()) == MPG123_OK;
    if (!isOpen)
        ThrowInvalidContents(initializationFailed);
    return decoder;
}

// The format of the first frame. Later frames that differ are converted to it.
MSampleFormat SettleFormat(mpg123_handle* decoder)
{
    long sampleRate = 0;
    int channelCount = 0, encoding = 0;
    if (mpg123_getformat(decoder, &sampleRate, &channelCount, &encoding) != MPG123_OK)
        ThrowInvalidContents(initializationFailed);
    mpg123_format_none(decoder);
    mpg123_format(decoder, sampleRate, channelCount, encoding);
    // Now that the file is known to be MPEG audio, no gap in it is too long to search beyond.
    mpg123_param(decoder, MPG123_RESYNC_LIMIT, -1, 0);
    return { .channelCount = channelCount, .sampleRate = static_cast<double>(sampleRate), .bitsPerSample = 16 };
}

} // namespace

MAudioFileInfo LoadMP3(MStream& stream)
{
    const Decoder decoder = OpenDecoder(stream);
    const MSampleFormat format = SettleFormat(decoder.get());
    MAudioFileInfo sound = format.CreateSound();
    for (;;) {
        unsigned char block[16384];
        std::size_t size = 0;
        const int status = mpg123_read(decoder.get(), block, sizeof block, &size);
        format.ConvertInterleaved({ block, size }, sound);
        if (status == MPG123_NEED_MORE || status == MPG123_DONE)
            return sound;
        if (status != MPG123_OK && status != MPG123_NEW_FORMAT)
            ThrowInvalidContents(decodingFailed);
    }
}
