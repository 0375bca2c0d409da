/*
 * Checks the reading of TGA resources and the reading and writing of PNG files, all in memory. The
 * structs TGA and PNG describe a tiny picture by its format and raw bytes; TGA::Load adds a header
 * and loads the result, while PNG::Write encodes with libpng directly, so the reader is also tried
 * on formats chosen by the test. PixelsOf and ErrorOf turn pictures and exceptions into values
 * that EXPECT_EQ can compare.
 */
#include "gui/draw/ImageFiles.h"
#include "core/MException.h"
#include "gui/raster/MPalettedBitmap.h"
#include "io/MMemoryStream.h"
#include "tests/gui/raster/Grid.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>
#include <png.h>

namespace {

using Bytes = std::vector<std::uint8_t>;
using Pixels = std::vector<std::uint32_t>;

// Returns an empty text if nothing is thrown, so a comparison with a message fails then too.
// Exceptions of other types pass through.
template <typename Body>
std::string ErrorOf(Body body)
{
    try {
        body();
    } catch (const MException& error) {
        return ToUTF8(error.GetMessage());
    }
    return {};
}

Pixels PixelsOf(const MBitmap& bitmap)
{
    Pixels pixels;
    for (const MColor pixel : bitmap.GetPixels())
        pixels.push_back(pixel.ToARGB());
    return pixels;
}

MData ToData(const Bytes& bytes)
{
    return MData::Copy(bytes.data(), static_cast<int>(bytes.size()));
}

struct TGA {
    std::uint8_t depth = 8;
    std::uint8_t type = 2;
    std::uint8_t paletteDepth = 0;
    std::uint8_t identifier = 0;
    std::uint8_t descriptor = 32;
    std::uint8_t sizeHigh = 0;
    Bytes rest = {};

    // One column of two pixels; a palette has two entries.
    MBitmap Load() const
    {
        // The 18 bytes of a TGA header, with the low byte of each number first. sizeHigh raises
        // both sides at once: 0x7F makes 0x7F01 by 0x7F02 pixels, and 0x80 makes both negative as
        // signed 16-bit numbers.
        Bytes file{ identifier, paletteDepth != 0, type, 0, 0, 2, 0, paletteDepth, 0, 0, 0, 0, 1, sizeHigh, 2, sizeHigh,
            depth, descriptor };
        std::ranges::copy(rest, std::back_inserter(file));
        return LoadTgaResource(ToData(file));
    }
};

TEST(ImageFiles, ReadsEveryKindOfTGA)
{
    struct Case {
        const char* why;
        TGA file;
        Pixels expected;
    };
    // Pixels are stored blue first. With 16 bits, 0x41 0x8C is 0x8C41: the top bit gives alpha
    // 0x80, and the five-bit parts 3, 2, 1 are multiplied by 8 into 0x18, 0x10, 0x08.
    for (const Case& c : {
             // In the packed types, a packet byte from 0x80 on repeats one value: 0xFF stands for
             // 128 pixels, of which only two fit. A lower byte announces plain values, so 0, 1 is
             // one pixel with palette entry 1.
             Case{ "32 bits", { .depth = 32, .rest = { 1, 2, 3, 4, 5, 6, 7, 8 } }, { 0x04030201, 0x08070605 } },
             Case{ "24 bits, bottom-up", { .depth = 24, .descriptor = 0, .rest = { 1, 2, 3, 5, 6, 7 } },
                 { 0xFF070605, 0xFF030201 } },
             Case{ "16 bits", { .depth = 16, .rest = { 0x41, 0x8C, 0xFF, 0x7F } }, { 0x80181008, 0x00F8F8F8 } },
             Case{ "grey after an identifier", { .identifier = 1, .rest = { 9, 1, 2 } }, { 0xFF010101, 0xFF020202 } },
             Case{ "a run past the end", { .type = 11, .rest = { 0xFF, 7 } }, { 0xFF070707, 0xFF070707 } },
             Case{ "a palette and two packets",
                 { .type = 9, .paletteDepth = 32, .rest = { 1, 2, 3, 4, 5, 6, 7, 8, 0, 1, 0x80, 0 } },
                 { 0x08070605, 0x04030201 } },
             Case{ "a negative size", { .sizeHigh = 0x80 }, {} },
         })
        EXPECT_EQ(PixelsOf(c.file.Load()), c.expected) << c.why;
}

TEST(ImageFiles, RefusesDamagedTGA)
{
    // One byte less than a header has.
    EXPECT_EQ(ErrorOf([] { LoadTgaResource(MData(17)); }), "Invalid file contents. No TGA header present.");
    // The last one has positive sides but more than a billion pixels. Negative sides, in contrast,
    // give an empty picture above.
    for (const TGA& file : { TGA{ .paletteDepth = 16 }, TGA{ .depth = 15 }, TGA{ .sizeHigh = 0x7F } })
        EXPECT_EQ(ErrorOf([&] { file.Load(); }), "Invalid file contents. Invalid TGA header.");
    // These headers are valid, but the second pixel has no data: one byte for two pixels, then a
    // packet that covers just the first.
    for (const TGA& file : { TGA{ .rest = { 1 } }, TGA{ .type = 11, .rest = { 0, 1 } } })
        EXPECT_EQ(ErrorOf([&] { file.Load(); }), "Could not read required data from stream.");
}

struct PNG {
    int type;
    int depth;
    Bytes row; // of two pixels
    bool isFirstTransparent = false; // the first palette entry, or black
    int interlace = PNG_INTERLACE_NONE;

    // Three equal rows.
    MData Write() const
    {
        Bytes file;
        png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
        png_infop info = png_create_info_struct(png);
        // libpng takes a plain function pointer, so the lambda cannot capture file and gets it
        // back through png_get_io_ptr.
        const auto append = [](png_structp png, png_bytep bytes, std::size_t count) {
            std::copy_n(bytes, count, std::back_inserter(*static_cast<Bytes*>(png_get_io_ptr(png))));
        };
        png_set_write_fn(png, &file, append, [](png_structp) {});
        png_set_IHDR(png, info, 2, 3, depth, type, interlace, 0, 0);
        const png_color palette[] = { { 1, 2, 3 }, { 4, 5, 6 } };
        // libpng uses the alpha for palette pictures and the colour for grey ones, so both can be
        // passed at once.
        const png_byte alpha = 0;
        const png_color_16 black{};
        if (type == PNG_COLOR_TYPE_PALETTE)
            png_set_PLTE(png, info, palette, 2);
        if (isFirstTransparent)
            png_set_tRNS(png, info, &alpha, 1, &black);
        png_write_info(png, info);
        // The number of passes is 1, or 7 for Adam7, so row is written 3 or 21 times. The same
        // bytes serve for each call because the rows are equal.
        for (int rows = 3 * png_set_interlace_handling(png); rows > 0; --rows)
            png_write_row(png, row.data());
        png_write_end(png, info);
        png_destroy_write_struct(&png, &info);
        return ToData(file);
    }
};

TEST(ImageFiles, ReadsEveryKindOfPNG)
{
    struct Case {
        PNG file;
        std::uint32_t left, right;
    };
    for (const auto& [file, left, right] :
        {
            // Small depths are packed from the top bit and widened to 255: 0x10 holds the two-bit
            // levels 0 and 1, and 1 * 255 / 3 = 0x55. Of 16 bits the high byte remains, so the
            // nines vanish.
            Case{ { PNG_COLOR_TYPE_GRAY, 1, { 0x40 } }, 0xFF000000, 0xFFFFFFFF },
            Case{ { PNG_COLOR_TYPE_GRAY, 2, { 0x10 }, true }, 0x00000000, 0xFF555555 },
            Case{ { PNG_COLOR_TYPE_GRAY, 16, { 1, 9, 2, 9 } }, 0xFF010101, 0xFF020202 },
            Case{ { PNG_COLOR_TYPE_GRAY_ALPHA, 8, { 1, 2, 3, 4 } }, 0x02010101, 0x04030303 },
            Case{ { PNG_COLOR_TYPE_PALETTE, 4, { 0x01 }, true }, 0x00010203, 0xFF040506 },
            Case{ { PNG_COLOR_TYPE_PALETTE, 8, { 1, 0 } }, 0xFF040506, 0xFF010203 },
            Case{ { PNG_COLOR_TYPE_RGB, 8, { 1, 2, 3, 4, 5, 6 }, false, PNG_INTERLACE_ADAM7 }, 0xFF010203, 0xFF040506 },
            Case{ { PNG_COLOR_TYPE_RGBA, 16, { 1, 9, 2, 9, 3, 9, 4, 9, 5, 9, 6, 9, 7, 9, 8, 9 } }, 0x04010203,
                0x08050607 },
        }) {
        MMemoryStream stream(file.Write());
        EXPECT_EQ(PixelsOf(LoadFromPNG(stream)), (Pixels{ left, right, left, right, left, right }))
            << "type " << file.type << ", depth " << file.depth;
    }
}

TEST(ImageFiles, SavesPNGWithoutLossAndReportsFailures)
{
    MBitmap picture = FromBlues({ { 0x010203, 0x040506 }, { 0x070809, 0x0A0B0C } });
    // The colour below a fully transparent pixel has to survive as well.
    picture.At(1, 0).alpha = 0;
    MMemoryStream stream;
    SaveToPNG(picture, stream);
    stream.Seek(0);
    EXPECT_EQ(PixelsOf(LoadFromPNG(stream)), PixelsOf(picture));

    // The signature and the IHDR chunk take 33 bytes, so the file breaks off after a complete
    // header.
    MMemoryStream cutShort(MData::Copy(stream.GetData().Bytes(), 50));
    EXPECT_EQ(ErrorOf([&] { LoadFromPNG(cutShort); }), "Error loading a PNG file.");
    EXPECT_EQ(ErrorOf([&] { SaveToPNG({}, stream); }), "Empty image cannot be saved to PNG.");

    struct FullDisk : MStream {
        // The stream's own message must get through SaveToPNG unchanged.
        void Write(const void*, int) override { throw MException("The disk is full."); }
    } full;
    EXPECT_EQ(ErrorOf([&] { SaveToPNG(picture, full); }), "The disk is full.");
}

} // namespace

TEST(ImageFiles, APalettedPictureComesBackWithItsAlphas)
{
    MPalettedBitmap picture({ 3, 2 }, { MColor::FromARGB(0xFF102030), MColor::FromARGB(0x80405060) });
    // Only the last pixel is set to the translucent entry.
    picture.GetRow(1)[2] = 1;
    MMemoryStream written;
    SaveToPNG(picture, written);
    MMemoryStream file(written.GetData());
    EXPECT_EQ(PixelsOf(LoadFromPNG(file)), PixelsOf(picture.ToBitmap()));
}
