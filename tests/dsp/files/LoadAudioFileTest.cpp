#include "dsp/files/LoadAudioFile.h"

#include "core/MException.h"
#include "core/text/UTF8.h"
#include "io/MMemoryStream.h"
#include "io/MStdFileStream.h"
#include "tests/support/MTestFolder.h"

#include <FLAC/stream_encoder.h>
#include <gmock/gmock.h>

#include <bit>

namespace {

using Bytes = std::string;
using Channels = std::vector<std::vector<float>>;
using Reader = MAudioFileInfo (*)(MStream&);
using namespace std::string_literals;

Bytes Little(std::int64_t value, int width = 4)
{
    Bytes bytes;
    for (int i = 0; i < width; ++i)
        bytes += static_cast<char>(value >> 8 * i);
    return bytes;
}

Bytes Big(std::int64_t value, int width = 4)
{
    const Bytes little = Little(value, width);
    return { little.rbegin(), little.rend() };
}

Bytes Float(float value)
{
    return Little(std::bit_cast<std::uint32_t>(value));
}

const Bytes wave = "RIFF....WAVE";

Bytes WaveFormat(int channelCount, int bits, int tag = 1, int size = 16, int rate = 48000)
{
    return "fmt " + Little(size) + Little(tag, 2) + Little(channelCount, 2) + Little(rate) + "......" + Little(bits, 2);
}

Bytes Data(const Bytes& samples)
{
    return "data" + Little(std::ssize(samples)) + samples;
}

const Bytes aiff = "FORM....AIFF";

Bytes Common(int channelCount, int bits, int exponent = 0x400E)
{
    return "COMM" + Big(18) + Big(channelCount, 2) + "...." + Big(bits, 2) + Big(exponent, 2) + Big(0xBB800000)
        + Big(0);
}

Bytes Sound(const Bytes& samples, int offset = 0)
{
    return "SSND" + Big(8 + std::ssize(samples)) + Big(offset) + "...." + samples;
}

Bytes CVF(int channelCount, int frameCount)
{
    return "CVF1" + Bytes(32, '.') + Little(48000) + Little(channelCount) + Little(frameCount) + Float(0.5)
        + "........";
}

// Two frames, in which every channel begins with the lowest number and goes on with half of the highest.
Bytes FLAC(unsigned channelCount, unsigned bits, unsigned rate = 48000)
{
    Bytes bytes;
    FLAC__StreamEncoder* encoder = FLAC__stream_encoder_new();
    FLAC__stream_encoder_set_channels(encoder, channelCount);
    FLAC__stream_encoder_set_bits_per_sample(encoder, bits);
    FLAC__stream_encoder_set_sample_rate(encoder, rate);
    FLAC__stream_encoder_set_total_samples_estimate(encoder, 2);
    const auto write = [](auto*, const FLAC__byte* written, std::size_t count, unsigned, unsigned, void* target) {
        static_cast<Bytes*>(target)->append(written, written + count);
        return FLAC__STREAM_ENCODER_WRITE_STATUS_OK;
    };
    FLAC__stream_encoder_init_stream(encoder, write, nullptr, nullptr, nullptr, &bytes);
    const FLAC__int32 samples[] = { -(1 << (bits - 1)), 1 << (bits - 2) };
    FLAC__stream_encoder_process(encoder, std::vector(channelCount, +samples).data(), 2);
    FLAC__stream_encoder_finish(encoder);
    FLAC__stream_encoder_delete(encoder);
    return bytes;
}

// Frames of layer I, mono at 48 kHz: 384 samples each, at a constant level of a third.
Bytes MPEG(int frameCount)
{
    Bytes frame = "\xFF\xFF\x44\xC0\x10" + Bytes(15, 0) + "\x1A\xAA\xAA\xA8";
    frame.resize(128);
    Bytes bytes;
    for (int i = 0; i < frameCount; ++i)
        bytes += frame;
    return bytes;
}

const Bytes pack = "\0\0\1\xBA\x21\0\1\0\1\x80\0\1"s;

Bytes Packet(char stream, const Bytes& contents)
{
    return "\0\0\1"s + stream + Big(std::ssize(contents), 2) + contents;
}

MAudioFileInfo Read(Reader reader, const Bytes& bytes)
{
    MMemoryStream stream(MData::Refer(bytes.data(), static_cast<int>(bytes.size())));
    return reader(stream);
}

template <typename Body>
std::string CatchMessage(Body&& body)
{
    try {
        body();
    } catch (const MException& exception) {
        return ToUTF8(exception.GetMessage());
    }
    return "loaded";
}

} // namespace

TEST(LoadAudioFile, ReadsSamples)
{
    struct Case {
        const char* why;
        Reader reader;
        Bytes file;
        Channels channels;
    };
    const Bytes highest = Little(0x7FFFFFFF);
    for (const Case& c : std::vector<Case>{
             { "unsigned bytes", LoadWAV, wave + WaveFormat(1, 8) + Data("\x80\xFF\x01"), { { 0, 1, -1 } } },
             { "channels, and a broken last frame", LoadWAV,
                 wave + WaveFormat(2, 16) + Data(Little(32767, 2) + Little(0) + Little(-32767, 2) + "."),
                 { { 1, 0 }, { 0, -1 } } },
             { "24 bits", LoadWAV, wave + WaveFormat(1, 24) + Data(Little(-0x7FFFFF, 3)), { { -1 } } },
             { "32 bits", LoadWAV, wave + WaveFormat(1, 32) + Data(highest), { { 1 } } },
             { "floats", LoadWAV, wave + WaveFormat(2, 32, 3) + Data(Float(7) + Float(-0.1f)), { { 7 }, { -0.1f } } },
             { "a longer format and an odd chunk", LoadWAV,
                 wave + WaveFormat(1, 32, 1, 18) + "..note" + Little(5) + "12345." + Data(highest), { { 1 } } },
             { "signed bytes", LoadAIFF, aiff + Common(1, 8) + Sound("\0\x7F\x81"s), { { 0, 1, -1 } } },
             { "an offset and an odd chunk", LoadAIFF,
                 aiff + Common(2, 16) + "COMT" + Big(1) + "1." + Sound("...." + Big(32767, 2) + Big(-32767, 2), 4),
                 { { 1 }, { -1 } } },
             { "sound before its format", LoadAIFF, aiff + Sound(Big(0x7FFFFF, 3)) + "." + Common(1, 24), { { 1 } } },
             { "channel after channel, by the peak", LoadCVF,
                 CVF(2, 2) + highest + Little(-0x7FFFFFFF) + Little(0) + highest + "more",
                 { { 0.5, -0.5 }, { 0, 0.5 } } },
             { "8 bits of FLAC", LoadFLAC, FLAC(1, 8), { { -1, 0.5 } } },
             { "12 bits at full level", LoadFLAC, FLAC(2, 12), Channels(2, { -1, 0.5 }) },
             { "20 bits at full level", LoadFLAC, FLAC(8, 20), Channels(8, { -1, 0.5 }) },
         }) {
        const MAudioFileInfo sound = Read(c.reader, c.file);
        EXPECT_EQ(sound.channels, c.channels) << c.why;
        EXPECT_EQ(sound.sampleRate, 48000) << c.why;
    }
}

TEST(LoadAudioFile, DecodesMPEGAudioToItsEnd)
{
    struct Case {
        const char* why;
        Bytes file;
        int frameCount;
    };
    const Bytes four = MPEG(4);
    for (const Case& c : std::vector<Case>{
             { "a whole minute", MPEG(7500), 7500 },
             { "what tags hold is no sound", "ID3\3\0\0\0\0\2\1"s + MPEG(2) + "." + four + "TAG" + Bytes(125, 0), 4 },
             { "nor is a leading note", "INFO" + Big(256) + MPEG(2) + four, 4 },
             { "only the data chunk", wave + "fact" + Little(256) + MPEG(2) + Data(four) + MPEG(2), 4 },
             { "bytes before the frames and a long gap", "....." + four + Bytes(5000, 0) + four, 8 },
             { "packets of both versions among others",
                 pack + Packet('\xC0', "\xFF\x40.\x21...." + four.substr(0, 200)) + Packet('\xC1', "\x0F" + four) + pack
                     + Packet('\xC0', "\x80\x80\5....." + four.substr(200)),
                 4 },
         }) {
        const MAudioFileInfo sound = Read(LoadMP3, c.file);
        ASSERT_EQ(sound.GetChannelCount(), 1) << c.why;
        ASSERT_EQ(sound.GetFrameCount(), 384 * c.frameCount) << c.why;
        EXPECT_NEAR(sound.channels[0].back(), 1 / 3.0, 0.001) << c.why;
    }
}

TEST(LoadAudioFile, RefusesBrokenFiles)
{
    struct Case {
        Reader reader;
        Bytes file;
        const char* message;
    };
    const Bytes data = Data("........"), sound = Sound("........");
    const std::size_t flacHeader = FLAC(2, 16).find("\xFF\xF8");
    for (const Case& c : std::vector<Case>{
             { LoadWAV, "RIFF", "Invalid file contents. No WAVE header found." },
             { LoadWAV, aiff, "The stream is not a RIFF standard file." },
             { LoadWAV, "RIFF....AVI ", "Not a WAVE file." },
             { LoadWAV, wave + data, "No format chunk found." },
             { LoadWAV, wave + WaveFormat(1, 16), "No chunk identifier found." },
             { LoadWAV, wave + WaveFormat(1, 16, 0x55) + data, "Invalid WAVE file format tag contents." },
             { LoadWAV, wave + WaveFormat(1, 16, 1, -8) + data, "Invalid chunk length." },
             { LoadWAV, wave + "loop" + Little(-8), "Invalid chunk length." },
             { LoadWAV, wave + WaveFormat(1, 16) + Data(""), "Invalid data chunk length." },
             { LoadWAV, wave + WaveFormat(0, 16) + data, "Unsupported number of channels." },
             { LoadWAV, wave + WaveFormat(9, 8) + data, "Unsupported number of channels." },
             { LoadWAV, wave + WaveFormat(1, 4) + data, "Unsupported sample size." },
             { LoadWAV, wave + WaveFormat(1, 16, 1, 16, 0) + data, "Invalid sample rate." },
             { LoadWAV, wave + WaveFormat(1, 64, 3) + data, "Invalid source bitrate." },
             { LoadWAV, wave + WaveFormat(1, 8) + "data" + Little(0x7FFFFFFF), "Could not load WAV samples." },
             { LoadAIFF, "FORM....AIFC", "The stream is not an AIFF standard file." },
             { LoadAIFF, aiff + Common(1, 16), "Could not read required data from stream." },
             { LoadAIFF, aiff + "loop" + Big(-8), "Invalid chunk length." },
             { LoadAIFF, aiff + Common(1, 16) + Sound("..", 4), "Invalid chunk length." },
             { LoadAIFF, aiff + Common(1, 16, 0x7FFF) + sound, "Invalid sample rate." },
             { LoadAIFF, aiff + Common(1, 16) + sound.substr(0, 20), "Could not load AIFF samples." },
             { LoadCVF, CVF(1, 1).substr(1), "No CVF header found." },
             { LoadCVF, CVF(0, 1), "Invalid CVF header." },
             { LoadCVF, CVF(9, 1) + Bytes(36, 0), "Unsupported number of channels." },
             { LoadCVF, CVF(8, 0x7FFFFFFF), "Could not load samples." },
             { LoadFLAC, wave, "Could not load flac file." },
             { LoadFLAC, FLAC(1, 16, 8000), "Could not load flac file." },
             { LoadFLAC, FLAC(2, 16).substr(0, flacHeader) + FLAC(1, 16).substr(flacHeader),
                 "Could not load flac file." },
             { LoadMP3, "", "Error initializing MPEG decoder." },
             { LoadMP3, wave + "loop" + Little(-8), "Invalid MPEG header in WAVE file." },
             { LoadMP3, pack + Packet('\xE0', MPEG(2)), "MPEG stream header error." },
         })
        EXPECT_THAT(CatchMessage([&] { Read(c.reader, c.file); }), testing::EndsWith(c.message));
}

TEST(LoadAudioFile, ChoosesTheReader)
{
    struct Case {
        const char16_t* name;
        Bytes file;
        const char* message;
    };
    const MTestFolder folder;
    for (const Case& c : std::vector<Case>{
             { u"a.WAV", FLAC(1, 16), "The stream is not a RIFF standard file." },
             { u"b.aifc", aiff + Common(1, 16) + Sound(""), "Empty audio file." },
             { u"c.dat", FLAC(1, 16), "loaded" },
             { u"d", wave + WaveFormat(1, 0, 0x55) + Data(MPEG(4)), "loaded" },
             { u"e.txt", Bytes(500, 'e'), "Unknown audio format " },
         }) {
        const MString path(folder / c.name);
        MStdFileStream stream(path, MFileMode::Create);
        stream.Write(c.file.data(), static_cast<int>(c.file.size()));
        stream.Close();
        EXPECT_THAT(CatchMessage([&] { LoadAudioFile(path); }), testing::HasSubstr(c.message));
    }
}
