#include "tools/host/sound/WaveFile.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <fstream>
#include <iterator>
#include <span>
#include <stdexcept>
#include <string>

namespace host {

static_assert(std::endian::native == std::endian::little);

using Bytes = std::span<const char>;

enum Encoding { wholeNumbers = 1, floatingPoint = 3, extensible = 0xFFFE };

template <typename Number>
static Number Get(Bytes bytes, std::size_t offset)
{
    if (offset + sizeof(Number) > bytes.size())
        throw std::runtime_error("it is cut short");
    Number number;
    std::copy_n(bytes.data() + offset, sizeof(Number), reinterpret_cast<char*>(&number));
    return number;
}

static float Sample(Bytes bytes, std::size_t offset, int encoding, int bits)
{
    if (encoding == floatingPoint)
        return bits == 32 ? Get<float>(bytes, offset) : static_cast<float>(Get<double>(bytes, offset));
    if (bits == 8)
        return (static_cast<float>(Get<std::uint8_t>(bytes, offset)) - 128.0f) / 128.0f;
    // The bytes go to the top of a 32-bit number, where the sign is.
    std::uint32_t number = 0;
    for (int i = 0; i < bits / 8; ++i)
        number |= static_cast<std::uint32_t>(Get<std::uint8_t>(bytes, offset + i)) << (32 - bits + 8 * i);
    return static_cast<float>(static_cast<std::int32_t>(number) / 2147483648.0);
}

static Sound Parse(Bytes file)
{
    constexpr auto tag = [](const char(&text)[5]) {
        return std::bit_cast<std::uint32_t>(std::array{ text[0], text[1], text[2], text[3] });
    };
    if (Get<std::uint32_t>(file, 0) != tag("RIFF") || Get<std::uint32_t>(file, 8) != tag("WAVE"))
        throw std::runtime_error("it is no WAV file");

    Bytes format, data;
    for (std::size_t at = 12; at + 8 <= file.size();) {
        const auto name = Get<std::uint32_t>(file, at);
        // Recorders that were interrupted leave a wrong size behind: what is there counts.
        const std::size_t size = std::min<std::size_t>(Get<std::uint32_t>(file, at + 4), file.size() - at - 8);
        if (name == tag("fmt "))
            format = file.subspan(at + 8, size);
        if (name == tag("data"))
            data = file.subspan(at + 8, size);
        at += 8 + size + size % 2;
    }

    int encoding = Get<std::uint16_t>(format, 0);
    const int channels = Get<std::uint16_t>(format, 2);
    const auto rate = Get<std::uint32_t>(format, 4);
    const int bits = Get<std::uint16_t>(format, 14);
    if (encoding == extensible)
        encoding = Get<std::uint16_t>(format, 24);
    const bool known = encoding == floatingPoint ? bits == 32 || bits == 64
                                                 : encoding == wholeNumbers && bits % 8 == 0 && bits >= 8 && bits <= 32;
    if (!known)
        throw std::runtime_error("its samples are packed in a way that the host can't read");
    if (channels < 1 || rate < 1 || rate > 10'000'000)
        throw std::runtime_error("its header makes no sense");

    const std::size_t width = bits / 8;
    Sound sound(static_cast<int>(rate), channels, data.size() / (width * channels));
    for (std::size_t frame = 0; frame < sound.Frames(); ++frame)
        for (int channel = 0; channel < channels; ++channel)
            sound.channels[channel][frame] = Sample(data, (frame * channels + channel) * width, encoding, bits);
    return sound;
}

Sound ReadWave(const std::filesystem::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    if (!stream)
        throw std::runtime_error("The file " + file.string() + " can't be read.");
    const std::vector<char> bytes{ std::istreambuf_iterator<char>(stream), {} };
    try {
        return Parse(bytes);
    } catch (const std::runtime_error& error) {
        throw std::runtime_error("The file " + file.string() + " can't be used: " + error.what() + ".");
    }
}

void WriteWave(const std::filesystem::path& file, const Sound& sound)
{
    const auto channels = static_cast<std::uint32_t>(sound.channels.size());
    const auto rate = static_cast<std::uint32_t>(sound.rate);
    const auto size = static_cast<std::uint32_t>(sound.Frames() * channels * sizeof(float));
    std::ofstream stream(file, std::ios::binary);
    const auto put = [&](auto number) { stream.write(reinterpret_cast<const char*>(&number), sizeof(number)); };
    stream << "RIFF";
    put(36 + size);
    stream << "WAVEfmt ";
    put(std::uint32_t{ 16 });
    put(static_cast<std::uint16_t>(floatingPoint));
    put(static_cast<std::uint16_t>(channels));
    put(rate);
    put(rate * channels * std::uint32_t{ sizeof(float) });
    put(static_cast<std::uint16_t>(channels * sizeof(float)));
    put(std::uint16_t{ 32 });
    stream << "data";
    put(size);
    for (std::size_t frame = 0; frame < sound.Frames(); ++frame)
        for (const std::vector<float>& channel : sound.channels)
            put(channel[frame]);
    stream.close();
    if (!stream)
        throw std::runtime_error("The file " + file.string() + " can't be written.");
}

} // namespace host
