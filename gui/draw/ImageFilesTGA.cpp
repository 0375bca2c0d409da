#include "gui/draw/ImageFiles.h"

#include "core/files/ThrowInvalidContents.h"
#include "io/MMemoryStream.h"

#include <array>

namespace {

struct Header {
    explicit Header(MStream& stream)
    {
        std::uint8_t bytes[18];
        if (stream.Read(bytes, sizeof bytes) != sizeof bytes)
            ThrowInvalidContents("No TGA header present.");
        const auto word = [&](int at) { return bytes[at] | bytes[at + 1] << 8; };
        identifierLength = bytes[0];
        hasPalette = bytes[1] != 0;
        isRunLengthEncoded = bytes[2] & 8;
        paletteLength = word(5);
        paletteDepth = bytes[7];
        size = { static_cast<std::int16_t>(word(12)), static_cast<std::int16_t>(word(14)) };
        depth = hasPalette ? 8 : bytes[16];
        isTopDown = bytes[17] & 32;
    }

    int identifierLength;
    bool hasPalette;
    bool isRunLengthEncoded;
    int paletteLength;
    int paletteDepth;
    MSize size;
    int depth;
    bool isTopDown;
};

// Turns the values of a file into pixels. Values of 8 bits are places in the palette, which starts out as greys.
class PixelReader {
public:
    explicit PixelReader(MStream& stream)
        : stream(stream)
    {
        for (std::uint32_t grey = 0; grey < palette.size(); ++grey)
            palette[grey] = MColor::FromRGB(grey * 0x010101);
    }

    void ReadPalette(int length, int depth) { Read(std::span(palette).first(length), depth); }

    void Read(std::span<MColor> pixels, int depth)
    {
        const int valueSize = depth / 8;
        bytes.resize(pixels.size() * valueSize);
        if (!bytes.empty())
            stream.ReadRequired(bytes.data(), static_cast<int>(bytes.size()));
        for (std::size_t i = 0; i < pixels.size(); ++i)
            pixels[i] = Decode(&bytes[i * valueSize], depth);
    }

    // Packets may cross the ends of rows; what the last one holds too much is left unread.
    void ReadPackets(std::span<MColor> pixels, int depth)
    {
        while (!pixels.empty()) {
            std::uint8_t head;
            stream.ReadRequired(&head, 1);
            const auto packet = pixels.first(std::min<std::size_t>((head & 127) + 1, pixels.size()));
            const bool isRun = head & 128;
            Read(isRun ? packet.first(1) : packet, depth);
            if (isRun)
                std::ranges::fill(packet, MColor(packet.front()));
            pixels = pixels.subspan(packet.size());
        }
    }

private:
    MColor Decode(const std::uint8_t* value, int depth) const
    {
        if (depth == 8)
            return palette[value[0]];
        if (depth == 16) {
            const auto field = [word = value[0] | value[1] << 8](
                                   int shift) { return static_cast<std::uint8_t>(word >> shift << 3); };
            return { field(0), field(5), field(10), static_cast<std::uint8_t>(value[1] & 128) };
        }
        return { value[0], value[1], value[2], depth == 32 ? value[3] : std::uint8_t(255) };
    }

    MStream& stream;
    std::array<MColor, 256> palette;
    std::vector<std::uint8_t> bytes;
};

} // namespace

MBitmap LoadTGA(MStream& stream, MBitmap::Kind kind)
{
    const Header header(stream);
    if (header.identifierLength > 0)
        stream.Seek(header.identifierLength, MFileOrigin::Current);
    if (header.hasPalette && (header.paletteLength > 256 || (header.paletteDepth != 24 && header.paletteDepth != 32)))
        ThrowInvalidContents("Invalid TGA header.");
    if (header.size.IsEmpty())
        return {};
    if (header.depth == 0 || header.depth > 32 || header.depth % 8 != 0
        || header.size.width * header.size.height > maximalImageFilePixels)
        ThrowInvalidContents("Invalid TGA header.");

    PixelReader reader(stream);
    if (header.hasPalette)
        reader.ReadPalette(header.paletteLength, header.paletteDepth);
    MBitmap bitmap(header.size, kind);
    if (header.isRunLengthEncoded)
        reader.ReadPackets(bitmap.GetPixels(), header.depth);
    else
        for (int y = 0; y < bitmap.GetHeight(); ++y)
            reader.Read({ bitmap.GetRow(y), bitmap.GetRow(y + 1) }, header.depth);
    if (!header.isTopDown)
        bitmap.FlipVertical();
    return bitmap;
}

MBitmap LoadTgaResource(const MData& resource, MBitmap::Kind kind)
{
    MMemoryStream stream(resource);
    return LoadTGA(stream, kind);
}
