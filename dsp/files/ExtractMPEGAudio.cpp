#include "dsp/files/ExtractMPEGAudio.h"

#include "dsp/files/FileFields.h"

#include <algorithm>
#include <span>

namespace {

using Bytes = std::span<const unsigned char>;
using namespace std::string_view_literals;

constexpr std::string_view startCode = "\0\0\1"sv;
constexpr std::string_view packStartCode = "\0\0\1\xBA"sv;

bool StartsWith(Bytes bytes, std::string_view tag)
{
    return bytes.size() >= tag.size() && HasTag(bytes.data(), tag);
}

// These two stop at the end of the bytes.
Bytes Skip(Bytes bytes, std::size_t count)
{
    return bytes.subspan(std::min(count, bytes.size()));
}

Bytes Take(Bytes bytes, std::size_t count)
{
    return bytes.first(std::min(count, bytes.size()));
}

Bytes SkipPacketHeader(Bytes packet)
{
    const bool isMPEG2 = packet.size() >= 3 && packet[0] >> 6 == 2;
    if (isMPEG2)
        return Skip(packet, 3 + packet[2]);

    // Stuffing, perhaps a buffer size, then one time stamp, two, or a byte in their place.
    while (StartsWith(packet, "\xFF"))
        packet = Skip(packet, 1);
    if (!packet.empty() && packet[0] >> 6 == 1)
        packet = Skip(packet, 2);
    const int stamps = packet.empty() ? 0 : packet[0] >> 4;
    return Skip(packet, stamps == 2 ? 5 : stamps == 3 ? 10 : 1);
}

// Joins the packets of the first audio stream. The headers of packs hold no start code, so the search passes them.
std::vector<unsigned char> Demultiplex(Bytes bytes)
{
    constexpr int firstWithLength = 0xBB, firstAudioStream = 0xC0;
    constexpr std::size_t headerSize = 6;
    std::vector<unsigned char> audio;
    while (bytes.size() >= headerSize) {
        if (!StartsWith(bytes, startCode) || bytes[3] < firstWithLength) {
            bytes = Skip(bytes, 1);
            continue;
        }
        const auto size = static_cast<std::uint16_t>(BigEndian<2>(&bytes[4]));
        if (bytes[3] == firstAudioStream) {
            const Bytes payload = SkipPacketHeader(Take(Skip(bytes, headerSize), size));
            audio.insert(audio.end(), payload.begin(), payload.end());
        }
        bytes = Skip(bytes, headerSize + size);
    }
    if (audio.empty())
        ThrowInvalidContents("MPEG stream header error.");
    return audio;
}

Bytes FindDataChunk(Bytes bytes)
{
    constexpr std::size_t headerSize = 8;
    for (bytes = Skip(bytes, 12); bytes.size() >= headerSize;) {
        const int size = LittleEndian<4>(&bytes[4]);
        if (StartsWith(bytes, "data"))
            return Take(Skip(bytes, headerSize), static_cast<std::uint32_t>(size));
        if (size < 0)
            break;
        bytes = Skip(bytes, headerSize + size);
    }
    ThrowInvalidContents("Invalid MPEG header in WAVE file.");
}

Bytes SkipLeadingTag(Bytes bytes)
{
    if (bytes.size() >= 8 && StartsWith(bytes, "INFO"))
        return Skip(Skip(bytes, 8), static_cast<std::uint32_t>(BigEndian<4>(&bytes[4])));
    if (bytes.size() >= 10 && StartsWith(bytes, "ID3")) {
        std::size_t size = 0;
        for (const unsigned char digit : bytes.subspan(6, 4))
            size = size << 7 | (digit & 0x7F);
        return Skip(bytes, 10 + size);
    }
    return bytes;
}

Bytes DropTrailingTag(Bytes bytes)
{
    constexpr std::size_t tagSize = 128;
    const bool hasTag = bytes.size() >= tagSize && StartsWith(bytes.last(tagSize), "TAG");
    return hasTag ? bytes.first(bytes.size() - tagSize) : bytes;
}

} // namespace

void ExtractMPEGAudio(std::vector<unsigned char>& file)
{
    if (StartsWith(file, packStartCode)) {
        file = Demultiplex(file);
        return;
    }
    // Other bytes before the first frame are left to the decoder, which is far better at telling real frames from
    // random data.
    const Bytes audio = StartsWith(file, "RIFF") ? FindDataChunk(file) : DropTrailingTag(SkipLeadingTag(file));
    const std::ptrdiff_t start = audio.data() - file.data();
    file.resize(start + audio.size());
    file.erase(file.begin(), file.begin() + start);
}
