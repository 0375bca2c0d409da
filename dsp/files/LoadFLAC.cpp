#include "core/MException.h"
#include "core/files/MStream.h"
#include "dsp/files/LoadAudioFile.h"

#include <FLAC/stream_decoder.h>
#include <cmath>
#include <exception>
#include <limits>
#include <memory>

namespace {

// The state that the decoder's callbacks work on.
struct Client {
    // No exception may pass through the decoder, which is C. It is raised again when the decoder has returned.
    template <typename Status, typename Body>
    static Status Call(void* data, Status failed, Body&& body) noexcept
    {
        Client& client = *static_cast<Client*>(data);
        try {
            return body(client);
        } catch (...) {
            client.failure = std::current_exception();
            return failed;
        }
    }

    MStream& stream;
    MAudioFileInfo sound = {}; // without channels until the stream has announced a format that is accepted
    std::exception_ptr failure = {};
};

FLAC__StreamDecoderReadStatus Read(const FLAC__StreamDecoder*, FLAC__byte* buffer, std::size_t* count, void* data)
{
    return Client::Call(data, FLAC__STREAM_DECODER_READ_STATUS_ABORT, [&](Client& client) {
        *count = client.stream.Read(buffer, static_cast<int>(*count));
        return *count > 0 ? FLAC__STREAM_DECODER_READ_STATUS_CONTINUE : FLAC__STREAM_DECODER_READ_STATUS_END_OF_STREAM;
    });
}

void TakeMetadata(const FLAC__StreamDecoder*, const FLAC__StreamMetadata* metadata, void* data)
{
    if (metadata->type != FLAC__METADATA_TYPE_STREAMINFO)
        return;
    const FLAC__StreamMetadata_StreamInfo& info = metadata->data.stream_info;
    if (info.bits_per_sample < 8 || info.total_samples < 1 || info.sample_rate < 11000)
        return;
    Client::Call(data, false, [&](Client& client) {
        client.sound = {
            .channels = std::vector<std::vector<float>>(info.channels),
            .sampleRate = static_cast<double>(info.sample_rate),
            .bitsPerSample = static_cast<int>(info.bits_per_sample),
        };
        return true;
    });
}

FLAC__StreamDecoderWriteStatus TakeFrame(
    const FLAC__StreamDecoder*, const FLAC__Frame* frame, const FLAC__int32* const decoded[], void* data)
{
    return Client::Call(data, FLAC__STREAM_DECODER_WRITE_STATUS_ABORT, [&](Client& client) {
        MAudioFileInfo& sound = client.sound;
        const auto count = static_cast<int>(frame->header.blocksize);
        const int start = sound.GetFrameCount();
        if (sound.channels.empty() || frame->header.channels < sound.channels.size()
            || count > std::numeric_limits<int>::max() - start)
            return FLAC__STREAM_DECODER_WRITE_STATUS_ABORT;

        const float scale = std::ldexp(1.0f, 1 - sound.bitsPerSample);
        for (int channel = 0; channel < sound.GetChannelCount(); ++channel) {
            std::vector<float>& samples = sound.channels[channel];
            samples.resize(start + count);
            for (int i = 0; i < count; ++i)
                samples[start + i] = static_cast<float>(decoded[channel][i]) * scale;
        }
        return FLAC__STREAM_DECODER_WRITE_STATUS_CONTINUE;
    });
}

// The decoder goes on behind a damaged frame.
void IgnoreError(const FLAC__StreamDecoder*, FLAC__StreamDecoderErrorStatus, void*) { }

} // namespace

MAudioFileInfo LoadFLAC(MStream& stream)
{
    Client client{ stream };
    const std::unique_ptr<FLAC__StreamDecoder, decltype(&FLAC__stream_decoder_delete)> decoder(
        FLAC__stream_decoder_new(), FLAC__stream_decoder_delete);
    if (!decoder)
        throw MException("Error allocating flac decoder.");
    // A stream that is read once from end to end needs none of the callbacks for seeking.
    if (FLAC__stream_decoder_init_stream(
            decoder.get(), Read, nullptr, nullptr, nullptr, nullptr, TakeFrame, TakeMetadata, IgnoreError, &client)
        != FLAC__STREAM_DECODER_INIT_STATUS_OK)
        throw MException("Error initializing flac decoder.");

    const bool isDecoded = FLAC__stream_decoder_process_until_end_of_stream(decoder.get());
    if (client.failure)
        std::rethrow_exception(client.failure);
    if (!isDecoded || client.sound.channels.empty())
        throw MException("Could not load flac file.");
    return std::move(client.sound);
}
